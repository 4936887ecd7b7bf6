#pragma once

/// Which atlas holds each sprite of the home.
class ConstructAtlasMapTable : public DataAsset {
 public:
  static constexpr const char* configPath = "Assets/AssetConstruct/Resources/Atlas/Config/AtlasMapTable.asset";
  struct MapPair {
    std::string SpriteName;
    int AtlasIndex = 0;
  };

  /// An empty table when there is none.
  PROPERTY static Asset<ConstructAtlasMapTable> Instance();
  /// The path of the material that goes with the atlas of this path.
  std::string MaterialOf(const std::string& atlas) const;
  void Refresh();
  void OnAfterLoad();

  std::string AtlasFolder;
  std::string MaterialFolder;
  std::vector<std::string> AtlasArray;  // names without their ending
  std::vector<MapPair> AtlasMapPairArray;
  std::vector<std::string> SpriteArray;
  Table<std::string, std::string> AtlasMapTable;  // the atlas's path by sprite

  // A second table of the same form, which loading does not ask.
  std::string OAtlasFolder;
  std::string OMaterialFolder;
  std::vector<std::string> OAtlasArray;
  std::vector<MapPair> OAtlasMapPairArray;
  std::vector<std::string> OSpriteArray;
  Table<std::string, std::string> OAtlasMapTable;
};
