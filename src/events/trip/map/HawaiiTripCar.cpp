#include "events/trip/map/HawaiiTripCar.h"

#include "config/ConfManager.h"
#include "config/sheets/events/HawaiiTripStageInfoSheet.h"
#include "engine/core/Random.h"
#include "engine/files/text/Text.h"
#include "engine/motion/tweens/Tweens.h"
#include "events/trip/HawaiiTripManager.h"
#include "events/trip/map/HawaiiTripPopCloud.h"
#include "services/audio/WwiseAudioManager.h"
#include "ui/TextTranslateInfoConfigSheet.h"

using Sound = WwiseAudioManager::EventType;

namespace {

/// Returns nullopt if there is no translation, unlike the functions of TranslateManager.
std::optional<std::string> TranslationOf(const std::string& textId) {
  const auto row = ConfManager::Instance()->LoadTextTranslateInfoSheet()->GetTextTranslateInfoData(textId);
  return row ? row->Translation : std::nullopt;
}

}  // namespace

// ---- Speech

void HawaiiTripCar::OnClick() {
  Log::Info("Car On Click!");
  WwiseAudioManager::Instance()->PostEvent(Sound::HawaiiTrip_LornaLaugh);
  SaySomething();
}

void HawaiiTripCar::SaySomething() {
  if (const auto trip = HawaiiTripManager::Instance())
    SayingCloud->PopCloud(GetRandomWordAtStage(trip->LogicStageIndex));
}

void HawaiiTripCar::SayWhenMoving(int stageIndex, Callback<void()> onComplete) {
  SayingCloud->PopCloud(GetWordAtMovingToStage(stageIndex));
  onComplete();
}

const Table<int, std::vector<std::string>>& HawaiiTripCar::SayingKeys() {
  if (sayingKeys.Count() == 0)
    for (const auto& row : HawaiiTripManager::Conf()->DataArray)
      sayingKeys.Set(row->StageID, Split(row->CarSaying, '|'));
  return sayingKeys;
}

std::string HawaiiTripCar::GetRandomWordAtStage(int stageIndex) {
  Log::Info("Car On GetRandomWordAtStage !{0}", stageIndex);
  const auto* keys = SayingKeys().Find(stageIndex);
  if (stageIndex < 0 || !keys || keys->empty()) return "";
  return TranslationOf((*keys)[Random::Int(static_cast<int>(keys->size()))]).value_or("");
}

std::string HawaiiTripCar::GetWordAtMovingToStage(int stageIndex) const {
  Log::Info("Car On GetWordAtMovingToStage !{0}", stageIndex);
  const auto row = stageIndex < 0 ? nullptr : HawaiiTripManager::Conf()->GetHawaiiTripStageInfoData(stageIndex);
  return row ? TranslationOf(row->CarMovingSaying).value_or(row->CarMovingSaying) : "";
}

// ---- Driving

void HawaiiTripCar::MoveToTarget(Ref<SceneObject> target, bool speedUp, bool together, Callback<void()> onComplete) {
  if (!target) return onComplete();
  Log::Info("MoveToTarget to targetTrans :{0}", target->Name());
  const Vector3 place = target->GetTransform()->Position(), to{place.x, place.y, GetTransform()->Position().z};
  if (!speedUp) {
    SwitchMotorSound(true);
    return Drive(to, [this, onComplete] {
      SwitchMotorSound(false);
      onComplete();
    });
  }
  if (together)
    Drive(to, nullptr);
  else
    GetTransform()->SetPosition(to);
  onComplete();
}

void HawaiiTripCar::SwitchMotorSound(bool isOn) {
  _motorRuns = isOn;
  WwiseAudioManager::Instance()->PostEvent(isOn ? Sound::HawaiiTrip_CarMove : Sound::HawaiiTrip_CarMoveStop);
}

// Stops the sound of the motor if the scene is closed during a drive, for example by a restart.
void HawaiiTripCar::OnDisabled() {
  if (_motorRuns && !Application::Quitting()) SwitchMotorSound(false);
}

void HawaiiTripCar::Drive(Vector3 to, Callback<void()> onArrival) {
  SwitchToAnimImm(DAnimStill(2), true);
  _drive = tweens::MoveTo(Object(), to, MoveTime).WhenComplete([this, onArrival] {
    SwitchToAnimImm(DAnimIdle1, true);
    onArrival();
  });
}
