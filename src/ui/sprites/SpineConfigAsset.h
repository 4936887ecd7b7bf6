#pragma once
#include "engine/core/DataAsset.h"
#include "ui/PrefabConfig.h"

/// Lists skeletons with their files and the prefabs that use them. For tools and scripts.
class SpineConfigAsset : public DataAsset {
 public:
  struct Config {
    std::string Name;
    std::string SkelPath;
    std::string SkelName;
    std::string AtlasPath;
    std::string AtlasName;
    PrefabConfig::ESkelType DefaultType = PrefabConfig::ESkelType::Normal;
    std::vector<PrefabConfig::ESkelType> ExtraTypes;
    std::vector<PrefabConfig> Prefabs;
    std::vector<std::string> Tags;
  };

  // Choices that an editor can offer.
  std::vector<std::string> Tags;
  std::vector<std::string> SkinNames;
  std::vector<std::string> AnimationNames;
  std::vector<Config> Configs;
};
