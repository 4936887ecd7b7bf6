#pragma once

/// Maps each sprite of the home to its atlas.
class ConstructAtlasMapTable : public DataAsset {
 public:
  static constexpr const char* configPath = "Assets/AssetConstruct/Resources/Atlas/Config/AtlasMapTable.asset";
  struct MapPair {
    std::string SpriteName;
    int AtlasIndex = 0;
  };

  /// Returns an empty table if the asset is missing.
  PROPERTY static Asset<ConstructAtlasMapTable> Instance();
  /// Returns the path of the material that belongs to an atlas. `atlas` is the atlas's path.
  std::string MaterialPathOf(const std::string& atlas) const;
  void Refresh();
  void OnAfterLoad();

  std::string AtlasFolder;
  std::string MaterialFolder;
  std::vector<std::string> AtlasArray;  // file names of the atlases, without extension
  std::vector<MapPair> AtlasMapPairArray;
  std::vector<std::string> SpriteArray;
  Table<std::string, std::string> AtlasMapTable;  // for each sprite name: the path of its atlas

  // The fields with `O` in front describe a second table with the same structure. The game doesn't load sprites with
  // it.
  std::string OAtlasFolder;
  std::string OMaterialFolder;
  std::vector<std::string> OAtlasArray;
  std::vector<MapPair> OAtlasMapPairArray;
  std::vector<std::string> OSpriteArray;
  Table<std::string, std::string> OAtlasMapTable;
};
