#pragma once

/// One template that an authored skeleton animation belongs to.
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
