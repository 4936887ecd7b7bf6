#include "puzzle/play/panels/LevelInspectorManager.h"

#include "content/scripts/LuaManager.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Image.h"
#include "framework/MarlowEventManager.h"
#include "framework/timers/FrameTimer.h"
#include "player/UserInfoManager.h"
#include "puzzle/play/input/LevelInspectorEventDefine.h"
#include "puzzle/view/TimeConfiguration.h"

using MarlowFramework::MarlowEventManager;
using Tessel::Lua::LuaManager;

namespace {

constexpr float PlusStepPause = 0.6f;
constexpr float PlusStepFlight = 0.8f;
constexpr float PlusStepAfterglow = 1;

}  // namespace

void LevelInspectorManager::OnWake() {
  RuntimeSingleton::OnWake();
  MarlowEventManager::Listen(this, &LevelInspectorManager::DoPowerUseDone);
}

void LevelInspectorManager::OnPowerClick(PuzzlePowerType type) {
  MarlowEventManager::instance()->Raise(LevelInspectorEventDefine::ClickPowerEvent(type));
}

void LevelInspectorManager::UpdateClickMask(bool shown) { clickMask->SetActive(shown); }

void LevelInspectorManager::MaskClicks(bool masked) {
  if (Ref<LevelInspectorManager> bars = Instance()) bars->UpdateClickMask(masked);
}

Vector3 LevelInspectorManager::TargetIconPosition(int index) {
  Ref<LevelInspectorManager> bars = Instance();
  if (!bars || bars->LevelTargetsPos.empty()) return {};
  int last = std::ssize(bars->LevelTargetsPos) - 1;
  if (index > last && !std::exchange(bars->_surplusLogged, true))
    Log::Error("[LevelInspector] The level has more targets than the {0} that can be shown", last + 1);
  return bars->LevelTargetsPos[std::min(index, last)]->Position();
}

void LevelInspectorManager::RaiseItemCountEvent(const std::string& event, int itemId) {
  ScriptTable data = LuaManager::NewTable();
  data.Set("Count", Tessel::Construct::UserInfoManager::Instance()->GetUserItemQuantity(itemId));
  LuaManager::FireLuaEvent(event, data);
}

PointerKinds LevelInspectorManager::HandledKinds() const { return Kinds(PointerKind::Click); }

void LevelInspectorManager::OnPointer(PointerKind, PointerEvent&) {
  if (!clickMask->ActiveInTree())
    MarlowEventManager::instance()->Raise(LevelInspectorEventDefine::ClickInvalidAreaEvent());
}

void LevelInspectorManager::PlayPlusStepEffect(Callback<void()> onFinish) {
  Ref<SceneObject> icon = ImgPlusStepItem->Object();
  Sequence flight;
  ScalePopEnterShow(flight);
  flight.Pause(PlusStepPause)
      .Call([trail = FX_Move] { trail->Object()->SetActive(true); })
      .Append(tweens::ScaleTo(icon, 0.f, PlusStepFlight))
      .Together(tweens::MoveTo(icon, StepLeftText->Position(), PlusStepFlight)
                    .Eased(TimeConfiguration::Instance()->DailyRewardCollectCurve))
      .OwnedBy(Object())
      .WhenComplete([this, home = icon->GetTransform()->Position(), onFinish] { PlayPlusStepLanding(home, onFinish); });
}

void LevelInspectorManager::ScalePopEnterShow(Sequence& sequence) {
  constexpr std::pair<float, float> steps[] = {{1.024f, 0.32f}, {0.99f, 0.08f}, {0.97f, 0.06f}, {1, 0.14f}};
  for (auto [scale, seconds] : steps) sequence.Append(tweens::ScaleTo(ImgPlusStepItem->Object(), scale, seconds));
}

void LevelInspectorManager::PlayPlusStepLanding(Vector3 home, const Callback<void()>& onFinish) {
  FX_MoveHit->Object()->SetActive(true);
  ImgPlusStepItem->GetTransform()->SetPosition(home);
  if (onFinish) onFinish();
  MarlowFramework::FrameTimerExtensions::AttachTimer(this, PlusStepAfterglow, [this] {
    FX_MoveHit->Object()->SetActive(false);
    FX_Move->Object()->SetActive(false);
  });
}
