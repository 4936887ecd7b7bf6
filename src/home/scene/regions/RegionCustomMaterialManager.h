#pragma once
#include "engine/draw/materials/Material.h"
#include "framework/SimpleSingleton.h"

/// Lets merged sprites with the same textures share one copy of their material.
class RegionCustomMaterialManager : public SimpleSingleton<RegionCustomMaterialManager> {
 public:
  struct MaterialData {
    std::string key;
    Asset<Material> material;
    Callback<void()> func;
    int useCount = 0;
  };

  static std::string MakeKey(const std::vector<Asset<Texture>>& textures);
  static std::string MakeKey(Asset<Texture> texture);
  /// Material and action count only for the first user of a key. Give an operation of a component: it is passed over
  /// once that is gone.
  Asset<Material> FetchSharedMaterial(const std::string& key, Asset<Material> material, Callback<void()> func);
  void UnregisterSharedMaterial(const std::string& key);
  void UpdateSharedMaterials();

 private:
  Table<std::string, MaterialData> _sharedMaterialDict;
};
