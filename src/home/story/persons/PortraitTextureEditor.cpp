#include "home/story/persons/PortraitTextureEditor.h"

#include "content/GameAssetManager.h"

namespace Tessel::Construct {

void PortraitTextureEditor::LoadData() {
  _portraitDataDict.Clear();
  if (auto list = GameAssetManager::Instance()->LoadAsset<PortraitDataList>(Confpath))
    for (const PortraitData& record : list->dataList) _portraitDataDict.Set(record.TexName, record);
}

std::optional<PortraitData> PortraitTextureEditor::GetPortraitData(const std::string& texName) const {
  const PortraitData* record = _portraitDataDict.Find(texName);
  return record ? std::optional(*record) : std::nullopt;
}

Vector3 PortraitTextureEditor::GetPortraitFaceOffset(const std::string& texName) const {
  return _portraitDataDict.Get(texName).FaceOffset;
}

}  // namespace Tessel::Construct
