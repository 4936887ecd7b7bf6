#include "events/courtyard/DecorationCell.h"

#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "content/GameAssetManager.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "home/progress/RepairManager.h"
#include "ui/panels/MethodWrapper.h"

namespace {
constexpr const char* IconFolder = "Texture/RepairIcon/";
}

void DecorationCell::ShowGroup(const ActivityBase& event, const RepairGroupInfoData& group, bool bought,
                               Callback<void()> closePanel, const std::string& progressBarPrefab) {
  TranslateManager::Instance()->InitTextMeshProComponent(FacStyleNameText, group.GroupName);
  LoadFacilityStyleSpriteAsync(group.GroupIcon, FacStylePreviewImage);
  BoughtMarkNode->SetActive(bought);
  if (bought) return Click(CellButton, [cell = this] { cell->PlayAnimWhenCondition("hit", true); });
  Click(CellButton,
        [eventId = event.ActivityId, groupId = group.GroupId, progressBarPrefab, closePanel, sound = DecHitEvent] {
          closePanel();
          WwiseAudioManager::Instance()->PostEvent(sound);
          RepairManager::Instance()->ShowDecorateBuy(groupId, ActivityManager::Instance()->GetActivity(eventId).Get(),
                                                     progressBarPrefab);
        });
}

void DecorationCell::PlayAnimWhenCondition(const std::string& stateName, bool condition) {
  if (condition) MethodWrapper::AnimatorPlay(Object(), stateName);
}

Asset<Sprite> DecorationCell::LoadFacilityStyleSprite(const std::string& icon) {
  return GameAssetManager::LoadSprite(IconFolder + icon);
}

void DecorationCell::LoadFacilityStyleSprite(const std::string& icon, Ref<Image> image) {
  image->SetSprite(LoadFacilityStyleSprite(icon));
}

void DecorationCell::LoadFacilityStyleSpriteAsync(const std::string& icon, Ref<Image> image) {
  LoadIconSpriteAsync(IconFolder + icon, image);
}

void DecorationCell::LoadIconSpriteAsync(const std::string& iconPath, Ref<Image> image) {
  image->SetTint({1, 1, 1, 0});
  GameAssetManager::Instance()->LoadAssetAsync<Sprite>(iconPath, [image](Asset<Sprite> sprite) {
    if (!image || !sprite) return;
    image->SetSprite(sprite);
    image->SetTint({1, 1, 1, 1});
  });
}
