#pragma once
#include "engine/draw/materials/Material.h"
#include "framework/SimpleSingleton.h"

/// Manages shared materials: merged sprites with the same textures use the same copy of their material.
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
  /// Returns the shared material for a key. The first caller's `material` is copied, and its `func` is called in every
  /// frame; later callers' arguments are ignored. `func` should be a member function of a component, so that it is
  /// skipped after the component is destroyed.
  Asset<Material> FetchSharedMaterial(const std::string& key, Asset<Material> material, Callback<void()> func);
  /// Releases one use of the material. The last release deletes it.
  void UnregisterSharedMaterial(const std::string& key);
  void UpdateSharedMaterials();

 private:
  Table<std::string, MaterialData> _sharedMaterialDict;
};
