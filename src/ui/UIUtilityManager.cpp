#include "ui/UIUtilityManager.h"

#include "content/GameAssetManager.h"
#include "engine/core/Missing.h"
#include "engine/files/Device.h"
#include "engine/files/text/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextInput.h"
#include "puzzle/elements/TargetToNodeTypeConfiguration.h"

namespace {
constexpr std::string_view WHITE_LIST_MATERIAL[] = {"PhotoEffectMask_compress"};
}

std::string UIUtilityManager::GetTargetPicPath(GameTargetType type) {
  std::string name = TargetToNodeTypeConfiguration::TargetToPicName(type);
  return name.empty() ? name : "Puzzle/" + name;
}

Asset<Sprite> UIUtilityManager::GetTargetSprite(GameTargetType type) {
  std::string path = GetTargetPicPath(type);
  Asset<Sprite> sprite = path.empty() ? nullptr : GetTemplateSprite(path);
  if (!sprite) LogMissing("picture of the target", ToText(type));
  return sprite;
}

Asset<Sprite> UIUtilityManager::GetTemplateSprite(const std::string& path) {
  Asset<SceneObject> shown = GameAssetManager::LoadPrefab(path);
  Ref<Image> image = shown ? shown->FindInTree<Image>(In::WholeTree) : nullptr;
  return image ? image->SpriteOf() : nullptr;
}

Asset<Material> UIUtilityManager::GetTargetMaterial(Asset<Sprite> sprite) {
  if (!sprite || !std::ranges::count(WHITE_LIST_MATERIAL, sprite->Picture()->Name())) return {};
  return GameAssetManager::LoadMat("Material/" + sprite->Picture()->Name());
}

void UIUtilityManager::ShowKeyboard(Ref<TextInput> input) { input->Focus(); }

void UIUtilityManager::CopyString(const std::string& text) { Device::SetClipboard(text); }
