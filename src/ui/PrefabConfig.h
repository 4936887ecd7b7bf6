#pragma once

/// A prefab that uses a skeleton animation.
struct PrefabConfig {
  enum class ESkelType { Normal, Plot, Select, CAnim, OCAnim };

  std::string Name;
  ESkelType SkelType = ESkelType::Normal;
  std::string AssetPath;
  std::string NodePath;
  std::string SkinName;
  std::string AnimName;
  bool Loop = false;
};
