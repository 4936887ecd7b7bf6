#include "home/scene/facilities/kinds/SubAtlasFacilityItem.h"

#include "engine/draw/SpriteDrawing.h"
#include "engine/files/text/Pattern.h"
#include "engine/files/text/Text.h"
#include "framework/timers/FrameTimer.h"
#include "home/progress/RepairData.h"
#include "home/scene/effects/FacilityAnimationData.h"
#include "home/scene/effects/FxManager.h"
#include "home/scene/effects/FxObject.h"
#include "home/scene/facilities/FacilityHelper.h"

std::string SubAtlasFacilityItem::FacilityFullGUID() const { return fullGUID; }

void SubAtlasFacilityItem::SetDrawIndex(const std::string& selected) {
  spriteIndex = TryParse<int>(selected).value_or(spriteIndex);
}

void SubAtlasFacilityItem::DoFadeAlpha(float alpha, float duration) {
  FacilityHelper::FadeAlpha(spRender, alpha, duration);
}

bool SubAtlasFacilityItem::checkIsOldGUIDStyle() const {
  static const Pattern oldStyle(R"([a-z0-9]{16}\-[a-z0-9]{16}$)");
  if (!oldStyle.Find(fullGUID)) return false;
  Log::Warning("Ugly Item GUID: <color=red>{}</color>!!!", fullGUID);
  return true;
}

std::string SubAtlasFacilityItem::GetGUIDPrefix(int& order) const {
  order = -1;
  const size_t digits = fullGUID.find_last_not_of("0123456789") + 1;
  if (checkIsOldGUIDStyle() || digits < 2) return fullGUID;
  order = TryParse<int>(fullGUID.substr(digits)).value_or(-1);
  return order < 0 ? fullGUID : fullGUID.substr(0, digits);
}

// ---- Construct effects.

void SubAtlasFacilityItem::ShowConstructFx(const std::string& fxName, float delay, Vector3, float, bool,
                                           Callback<void()> onComplete) {
  if (FxManager::IsEndingConstructEffects()) return onComplete();
  spRender->SetEnabled(false);
  const int effectNumber = ++_lastEffectNumber;
  _runningEffects.Set(effectNumber, {std::move(onComplete), nullptr});
  MarlowFramework::FrameTimerExtensions::AttachTimer(
      this, delay, [this, effectNumber, fxName] { ShowConstructFxPrivate(effectNumber, fxName); }, true);
}

void SubAtlasFacilityItem::ShowConstructFxPrivate(int effectNumber, const std::string& fxName) {
  if (!_runningEffects.Has(effectNumber)) return;  // don't start: EndConstructFx() was called during the delay
  Ref<FxObject> fx = fxName.starts_with("duang_common") ? PlayDuangEffect(fxName) : PlaySpineEffect(fxName);
  if (!fx) return OnConstructFxComplete(effectNumber);
  _runningEffects[effectNumber].fx = fx;
  fx->OnComplete = [self = Ref(this), effectNumber] {
    if (self) self->OnConstructFxComplete(effectNumber);
  };
}

Ref<FxObject> SubAtlasFacilityItem::PlayDuangEffect(const std::string& fxName) {
  DoFadeAlpha(1, FacilityHelper::AtOnce);
  // If an earlier effect is still moving the item, put the item back in its place first.
  transDataSaver.LoadTransformData(GetTransform());
  Ref<FxObject> fx = FxManager::Instance()->ShowFx("ConstructEffect/" + fxName, GetTransform()->Position());
  Ref<SceneObject> holder = fx ? fx->Object()->Child(FacilityAnimationData::Node) : nullptr;
  if (!holder) {
    FxManager::Instance()->QuickDisposeFx(fx);
    return {};
  }
  spRender->SetEnabled(true);
  transDataSaver.SaveTransformData(GetTransform());
  fx->InsertAtPlaceOf(Object());
  FxObject::AttachAtOrigin(Object(), holder);
  return fx;
}

Ref<FxObject> SubAtlasFacilityItem::PlaySpineEffect(std::string fxName) {
  if (std::string style; RepairData::SearchDecStyle(fxName, style) && RepairData::IsNewDecStyle(style))
    fxName.replace(fxName.size() - 1, 1, std::to_string(spriteIndex));
  Ref<FxObject> fx = FxManager::Instance()->ShowFxOutPool("ConstructEffect/" + fxName, GetTransform()->Position());
  if (!fx) {
    Log::Warning("Can not find fx {}", fxName);
    return {};
  }
  fx->SetEnabled(true);
  fx->InsertAtPlaceOf(Object());
  // Make the effect the last child, so that the item keeps its index.
  fx->Object()->SetIndex(Object()->Parent()->ChildCount() - 1);
  fx->ResetAlphaMasks();
  return fx;
}

void SubAtlasFacilityItem::OnConstructFxComplete(int effectNumber) {
  if (!_runningEffects.Has(effectNumber)) return;
  const Callback<void()> onComplete = _runningEffects[effectNumber].onComplete;
  _runningEffects.Remove(effectNumber);
  transDataSaver.LoadTransformData(GetTransform());
  spRender->SetEnabled(true);
  DoFadeAlpha(1, FacilityHelper::AtOnce);
  onComplete();
}

void SubAtlasFacilityItem::EndConstructFx() {
  for (int effectNumber : _runningEffects.Keys()) {
    Ref<FxObject> fx = _runningEffects.Get(effectNumber).fx;
    OnConstructFxComplete(effectNumber);
    if (fx) FxManager::Instance()->QuickDisposeFx(fx);
  }
}
