#include "events/trip/HawaiiTripSceneManager.h"

#include "config/sheets/events/HawaiiTripStageInfoSheet.h"
#include "content/scripts/LuaManager.h"
#include "engine/core/Random.h"
#include "engine/files/text/Text.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/SeenFirst.h"
#include "events/ActivityAudioMapper.h"
#include "events/ActivityManager.h"
#include "events/trip/HawaiiTripCommandSystem.h"
#include "events/trip/HawaiiTripCommands.h"
#include "events/trip/map/HawaiiTripBonusNode.h"
#include "events/trip/map/HawaiiTripCar.h"
#include "events/trip/map/HawaiiTripSceneElement.h"
#include "events/trip/map/HawaiiTripStage.h"
#include "events/trip/map/HawaiiTripZone.h"
#include "services/audio/WwiseAudioManager.h"

using Tessel::Lua::LuaManager;
using Commands = HawaiiTripCommandSystem::Commands;

namespace {

template <class T>
Ref<T> At(const std::vector<Ref<T>>& things, int index) {
  return index >= 0 && index < std::ssize(things) ? things[index] : nullptr;
}

void Append(Commands& list, const Commands& more) { list.insert(list.end(), more.begin(), more.end()); }

Ref<HawaiiTripCommandSystem> CommandQueue() { return HawaiiTripCommandSystem::Instance(); }

}  // namespace

void HawaiiTripSceneManager::OnWake() {
  RuntimeSingleton::OnWake();
  ActivityAudioMapper::OnEnterScene(ActivityManager::HAWAIITRIP);
  _hideUiCount = 0;
  HawaiiZoneFXNode->SetActive(false);
  const int count = static_cast<int>(HawaiiTripStages.size());
  for (int i = 0; i < count; ++i) HawaiiTripStages[i]->Init(i, i == count - 1);
  HawaiiTripCar->Init();
  GenCommandAtSlowStarts();
  // Without the event, the UI must still be shown, so that the player can leave the map.
  if (const auto trip = HawaiiTripManager::Instance()) trip->InitSceneData();
  CommandQueue()->Add(std::make_shared<HideUICommand>(false, false));
}

void HawaiiTripSceneManager::OnFirstFrame() { HideAllUI(true); }

void HawaiiTripSceneManager::OnFrame() {
  if (!IsUIHidden()) return;
  // Taps skip the map's opening, but not while a panel is open, or for a moment after it has closed: these taps are
  // meant for the panel.
  if (LuaManager::HaveTopPanel()) _seenSince = std::max(_seenSince, Clock::ExactTime());
  if (Pointers::WasReleased() && Clock::ExactTime() - _seenSince >= SeenFirst::Seconds) SkipAnimation();
}

void HawaiiTripSceneManager::SkipAnimation() {
  CommandQueue()->SkipQueuedAnimations();
  for (const auto& stage : HawaiiTripStages) stage->SkipAnimation();
  for (const auto& element : HawaiiTripSceneElements) element->SkipAnimation();
  HawaiiTripCar->SkipAnimation();
}

void HawaiiTripSceneManager::OnFixedStep() { CommandQueue()->OnUpdate(); }

void HawaiiTripSceneManager::OnDisabled() { CommandQueue()->OnDisable(); }

void HawaiiTripSceneManager::OnDestroyed() {
  ActivityAudioMapper::OnLeaveScene();
  RuntimeSingleton::OnDestroyed();
}

void HawaiiTripSceneManager::OnMubuDisappear() {
  WwiseAudioManager::Instance()->PlayBgm(WwiseAudioManager::BgmType::HawaiiTrip, false);
  _seenSince = Clock::ExactTime();
  CommandQueue()->SlowStart();
}

void HawaiiTripSceneManager::HideAllUI(bool isHide) {
  _hideUiCount += isHide ? 1 : -1;
  Log::Info("HideAllUI：{0} at {1}", isHide, _hideUiCount);
  if (_hideUiCount < 0) {
    _hideUiCount = 0;
    return;
  }
  if (_hideUiCount != (isHide ? 1 : 0)) return;
  ScriptTable bars = LuaManager::NewTable();
  for (int bar = 1; bar <= 4; ++bar) bars.Set(bar, bar);
  LuaManager::FireLuaEvent(isHide ? "OnHideStatusBar" : "OnUnhideStatusBar", bars);
}

// ---- Objects of the map

Ref<HawaiiTripZone> HawaiiTripSceneManager::GetHawaiiTripZone(int zoneIndex) const {
  return At(HawaiiTripZones, zoneIndex);
}

Ref<HawaiiTripSceneElement> HawaiiTripSceneManager::GetHawaiiTripSceneElement(int elementIndex) const {
  return At(HawaiiTripSceneElements, elementIndex);
}

Ref<HawaiiTripStage> HawaiiTripSceneManager::GetHawaiiTripSceneStage(int stageIndex) const {
  return At(HawaiiTripStages, stageIndex);
}

Ref<HawaiiTripBonusNode> HawaiiTripSceneManager::GetBonusNode(int bonusNodeId) const {
  return At(HawaiiTripBonusNodes, bonusNodeId);
}

Ref<HawaiiTripZone> HawaiiTripSceneManager::GetHawaiiTripZoneFromStage(int stageIndex) const {
  return GetHawaiiTripZone(HawaiiTripManager::Conf()->GetHawaiiTripStageInfoData(stageIndex)->ZoneId);
}

std::optional<std::vector<Ref<HawaiiTripSceneElement>>> HawaiiTripSceneManager::GetHawaiiTripSceneElements(
    int stageIndex) const {
  const auto row = HawaiiTripManager::Conf()->GetHawaiiTripStageInfoData(stageIndex);
  std::vector<Ref<HawaiiTripSceneElement>> elements;
  for (const std::string& part : Split(row ? row->ElementIDs : "", '|')) {
    const auto index = TryParse<int>(part);
    if (!index) return std::nullopt;
    if (const auto element = GetHawaiiTripSceneElement(*index)) elements.push_back(element);
  }
  return elements;
}

void HawaiiTripSceneManager::GetHawaiiTripZoneFX(Vector3 position) {
  const auto gust = HawaiiZoneFXNode->GetTransform();
  // Deactivate the effect first, so that it starts again from its beginning.
  HawaiiZoneFXNode->SetActive(false);
  gust->SetPosition({position.x, position.y, gust->Position().z});
  HawaiiZoneFXNode->SetActive(true);
  using enum WwiseAudioManager::EventType;
  WwiseAudioManager::Instance()->PostEvent(Random::Value() > 0.5f ? HawaiiTrip_Unlock_1 : HawaiiTrip_Unlock_2);
}

// ---- Commands that open the map

void HawaiiTripSceneManager::GenCommandAtSlowStarts() { CommandQueue()->AddAtSlowStart({}); }

void HawaiiTripSceneManager::GenCommandByUserStageProcess(int stageIndex) {
  const auto trip = HawaiiTripManager::Instance();
  Commands list{std::make_shared<NextFrameEmptyCommand>()};
  bool isFast = true;
  trip->LogicStageIndex = -1;
  for (int i = 0; i <= stageIndex && i < std::ssize(HawaiiTripStages); ++i) {
    Append(list, HawaiiTripStages[i]->GenCommandsWhenStageUnlocked(isFast));
    trip->LogicStageIndex = i;
  }
  CommandQueue()->Add(list);
}

void HawaiiTripSceneManager::GenCommandByTargetProcess(int stageIndexToOpen) {
  const auto trip = HawaiiTripManager::Instance();
  const int reached = trip->LogicStageIndex;
  Commands list;
  for (const auto& stage : HawaiiTripStages) Append(list, stage->GenCommandsAtStageSlowStarts(reached != -1));
  bool isFast = false;
  for (int i = reached + 1; i <= stageIndexToOpen && i < std::ssize(HawaiiTripStages); ++i) {
    Append(list, HawaiiTripStages[i]->GenCommandsWhenStageUnlocked(isFast));
    trip->LogicStageIndex = i;
  }
  CommandQueue()->Add(list);
}
