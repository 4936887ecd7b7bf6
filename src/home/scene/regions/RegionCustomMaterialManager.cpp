#include "home/scene/regions/RegionCustomMaterialManager.h"

std::string RegionCustomMaterialManager::MakeKey(const std::vector<Asset<Texture>>& textures) {
  std::string key;
  for (const Asset<Texture>& texture : textures) key += MakeKey(texture);
  return key;
}

std::string RegionCustomMaterialManager::MakeKey(Asset<Texture> texture) {
  return std::to_string(texture ? texture->Id() : 0) + ",";
}

Asset<Material> RegionCustomMaterialManager::FetchSharedMaterial(const std::string& key, Asset<Material> material,
                                                                 Callback<void()> func) {
  if (!_sharedMaterialDict.Has(key)) _sharedMaterialDict.Set(key, {key, material->Copy(), std::move(func)});
  MaterialData& data = _sharedMaterialDict[key];
  ++data.useCount;
  return data.material;
}

void RegionCustomMaterialManager::UnregisterSharedMaterial(const std::string& key) {
  if (MaterialData* data = _sharedMaterialDict.Find(key); data && --data->useCount == 0)
    _sharedMaterialDict.Remove(key);
}

void RegionCustomMaterialManager::UpdateSharedMaterials() {
  for (auto [key, data] : _sharedMaterialDict) data.func();
}
