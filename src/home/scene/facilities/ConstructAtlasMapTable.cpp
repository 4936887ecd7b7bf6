#include "home/scene/facilities/ConstructAtlasMapTable.h"

#include "content/GameAssetManager.h"

namespace {

Table<std::string, std::string> PathsBySprite(const std::vector<ConstructAtlasMapTable::MapPair>& pairs,
                                              const std::string& folder, const std::vector<std::string>& atlases) {
  Table<std::string, std::string> paths;
  paths.Reserve(static_cast<int>(pairs.size()));
  for (const auto& [sprite, atlas] : pairs) {
    if (atlas >= 0 && atlas < std::ssize(atlases))
      paths.Add(sprite, folder + "/" + atlases[atlas] + ".png");
    else
      Log::Error("There is no atlas {} for the sprite {}", atlas, sprite);
  }
  return paths;
}

}  // namespace

Asset<ConstructAtlasMapTable> ConstructAtlasMapTable::Instance() {
  // Don't cache the table here: an asset pack or an update may contain a newer one.
  static const std::string path = configPath;
  auto table = GameAssetManager::Instance()->LoadAsset<ConstructAtlasMapTable>(path, true);
  return table ? table : Asset<ConstructAtlasMapTable>::Make();
}

void ConstructAtlasMapTable::OnAfterLoad() { Refresh(); }

std::string ConstructAtlasMapTable::MaterialPathOf(const std::string& atlas) const {
  const size_t name = atlas.rfind('/') + 1;
  return MaterialFolder + "/" + atlas.substr(name, atlas.rfind('.') - name) + ".mat";
}

void ConstructAtlasMapTable::Refresh() {
  AtlasMapTable = PathsBySprite(AtlasMapPairArray, AtlasFolder, AtlasArray);
  OAtlasMapTable = PathsBySprite(OAtlasMapPairArray, OAtlasFolder, OAtlasArray);
}
