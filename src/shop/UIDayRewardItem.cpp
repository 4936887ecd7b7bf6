#include "shop/UIDayRewardItem.h"

#include "content/scripts/LuaManager.h"
#include "engine/files/text/Text.h"
#include "engine/motion/Animator.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "ui/TranslateManager.h"
#include "ui/widgets/UIWidgetHelper.h"

using Tessel::Lua::LuaManager;

namespace {

constexpr const char* Reward = "Reward";
constexpr const char* Today = "UI_DailyRewardToday";
constexpr float FadeSeconds = 0.4f, FlySeconds = 1;
constexpr float SideBySide = 125;  // if a day has two items: distance of each item from the centre
constexpr float FlyScale = 1.4f;

void ShowCount(Ref<RichText> label, int count) {
  if (label) label->SetText("x" + ToText(count));
}

void AddFlight(Sequence& flight, Ref<Image> icon, Ref<RichText> count, Ref<SceneObject> parent, Vector3 to) {
  if (!icon || !count) return;
  icon->Object()->SetParent(parent, Keep::World);
  flight.Insert(0, tweens::MoveTo(icon->Object(), to, FlySeconds, Space::Local).Eased(EaseKind::CircleOut));
  flight.Insert(0, tweens::ScaleTo(icon->Object(), FlyScale, FlySeconds));
}

}  // namespace

void UIDayRewardItem::InitDayRewardItem(int dayIndex, int rewardDayIndex, int itemId, int quantity) {
  UIWidgetHelper::LoadItemIcon(imgHasGetItem, itemId);
  UIWidgetHelper::LoadItemIcon(imgRewardItem, itemId);
  ShowCount(txtItemNumber, itemNumber = quantity);
  SetRewardItemStatus(dayIndex < rewardDayIndex   ? UIDayRewardStatus::HasGetReward
                      : dayIndex > rewardDayIndex ? UIDayRewardStatus::NotGetReward
                                                  : UIDayRewardStatus::IsRewarding);
}

void UIDayRewardItem::SetRewardItemStatus(UIDayRewardStatus status) {
  _status = status;
  const bool isToday = status == UIDayRewardStatus::IsRewarding, isOpened = status == UIDayRewardStatus::HasGetReward;
  TranslateManager::Instance()->InitTextMeshProComponent(txtDay, isToday ? Today : "UI_Common_Day");
  anim->SetEnabled(isToday);
  transNotGetReward->SetActive(!isOpened);
  transHasGetReward->SetActive(isOpened);
  transIsRewarding->SetActive(false);
}

void UIDayRewardItem::AddRewardItem(int itemId, int quantity) {
  UIWidgetHelper::LoadItemIcon(imgHasGetItemB, itemId);
  UIWidgetHelper::LoadItemIcon(imgRewardItemB, itemId);
  if (txtItemNumberB) ShowCount(txtItemNumberB, itemNumberB = quantity);
}

void UIDayRewardItem::ChangeItemNumber(int intDouble) {
  if (intDouble == 1) return;
  ShowCount(txtItemNumber, intDouble * itemNumber);
  ShowCount(txtItemNumberB, intDouble * itemNumberB);
}

void UIDayRewardItem::ChangeSealColor(Asset<Sprite> sprite) {
  for (const Ref<Image>& half : {spriteSealLeft, spriteSealRight})
    if (half) half->SetSprite(sprite);
  TranslateManager::Instance()->InitTextMeshProComponent(txtDay, Today, "OutlineGreen");
}

void UIDayRewardItem::ShowBorderEffect() { BorderEffect->SetActive(true); }

void UIDayRewardItem::OnPlayRewardAnim() {
  BorderEffect->SetActive(false);
  anim->Raise(Reward);
  LuaManager::FireLuaEvent("OnDayRewardShowFXSuipian");
}

void UIDayRewardItem::OnPlayRewardAnimFinish() {
  transNotGetReward->SetActive(false);
  transHasGetReward->SetActive(false);
  transIsRewarding->SetActive(true);
  if (!flyTransParent) return;
  const Vector3 goal = flyPos->AnchoredPosition3D(), aside(imgRewardItemB ? SideBySide : 0, 0, 0);
  Sequence flight;
  flight.Insert(0, tweens::FadeTo(RootCanvasGroup, 0, FadeSeconds));
  AddFlight(flight, imgRewardItem, txtItemNumber, flyTransParent, goal - aside);
  AddFlight(flight, imgRewardItemB, txtItemNumberB, flyTransParent, goal + aside);
  flight.OwnedBy(Object()).WhenComplete({this, &UIDayRewardItem::RaiseFlightFinished});
}

void UIDayRewardItem::RaiseFlightFinished() const {
  ScriptTable places = LuaManager::NewTable();
  places.Set("startPoint1", imgRewardItem->GetTransform()->Position());
  if (imgRewardItemB) places.Set("startPoint2", imgRewardItemB->GetTransform()->Position());
  LuaManager::FireLuaEvent("OnDayRewardFlyAnimFinish", places);
}
