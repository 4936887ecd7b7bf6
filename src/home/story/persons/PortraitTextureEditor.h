#pragma once
#include "engine/core/DataAsset.h"
#include "framework/Singleton.h"

namespace Tessel::Construct {

struct PortraitData {
  std::string TexName;
  Vector2 FaceOffset;
};

class PortraitDataList : public DataAsset {
 public:
  std::vector<PortraitData> dataList;
};

/// Tells scripts where the face is in the portraits that comics show.
class PortraitTextureEditor : public MarlowFramework::Singleton<PortraitTextureEditor> {
 public:
  void LoadData();
  std::optional<PortraitData> GetPortraitData(const std::string& texName) const;
  /// Returns zero if there is no data for this texture.
  Vector3 GetPortraitFaceOffset(const std::string& texName) const;

  static inline std::string PortraitPath = "Assets/AssetConstruct/Resources/Texture/Comic/";
  static inline std::string Confpath = "Assets/AssetConstruct/Resources/Configure/portrait_info.asset";

 private:
  Table<std::string, PortraitData> _portraitDataDict;
};

}  // namespace Tessel::Construct
