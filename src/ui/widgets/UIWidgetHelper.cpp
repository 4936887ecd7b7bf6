#include "ui/widgets/UIWidgetHelper.h"

#include "config/ConfManager.h"
#include "config/sheets/items/ItemBaseInfoSheet.h"
#include "content/GameAssetManager.h"
#include "engine/files/text/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "framework/clock/TimeUtility.h"
#include "player/UserInfoManager.h"
#include "player/UserProfileManager.h"

using Tessel::Construct::UserInfoManager;

void UIWidgetHelper::InitItemIconShow(Ref<Image> image, Ref<RichText> label, int itemId, int count, bool forceCount) {
  LoadItemIcon(image, itemId);
  if (label) label->SetText(GetItemShowCountTxtStr(itemId, count, forceCount));
}

void UIWidgetHelper::LoadItemIcon(Ref<Image> image, int itemId) {
  if (!image) return;
  if (UserInfoManager::IsProfileItem(itemId))
    image->SetSprite(UserInfoManager::Instance()->UserProfileManager()->GetProfileImage(itemId, false));
  else if (auto item = ConfManager::Instance()->LoadItemBaseInfoSheet()->GetItemBaseInfoData(itemId))
    image->SetSprite(GameAssetManager::LoadSprite("UIIcons/" + item->Icon));
}

std::string UIWidgetHelper::GetItemShowCountTxtStr(int itemId, int count, bool forceCount) {
  if (itemId == UserInfoManager::ItemInfinite_Custom) return TimeUtility::TimeStampToStr_HourMin(count);
  bool single = UserInfoManager::IsInfiniteLifeItem(itemId) || UserInfoManager::IsProfileItem(itemId) ||
                UserInfoManager::IsDecStyleItem(itemId);
  if (single) return forceCount ? "x1" : "";
  return "x" + ToText(count);
}
