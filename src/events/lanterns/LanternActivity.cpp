#include "events/lanterns/LanternActivity.h"

#include "config/sheets/events/ActivityContentInfoSheet.h"
#include "engine/files/text/Text.h"
#include "engine/motion/tweens/Tweens.h"
#include "events/ActivityManager.h"
#include "events/ActivityUtil.h"
#include "events/UnseenPrizeList.h"
#include "framework/MarlowEventManager.h"
#include "home/scene/facilities/FacilityBase.h"
#include "home/scene/regions/RegionManager.h"
#include "home/story/screenplays/PauseManager.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "services/audio/WwiseAudioManager.h"
#include "services/reports/SensorsAnalysisManager.h"

namespace {

constexpr const char* LanternId = "Lobby:lantern{0}";
constexpr const char* LightKey = "Lantern";  // pause in a screenplay at which the newest lantern lights up
constexpr float SwollenSize = 1.15f, SwellSeconds = 0.3f;
const Vector3 PaperAboveTheFeet{0, 2.9f, 0};

}  // namespace

void LanternActivity::Init(Shared<const Protocol::ActivityData> data) {
  ActivityEntityBase::Init(std::move(data));
  BuildPlotHandler();
  MarlowFramework::MarlowEventManager::Listen(this, &LanternActivity::OnScreenPlayPause);
  // A save from the server may have recreated this event during a level. Store the progress from before the win,
  // because the panel after the level shows the difference.
  if (PuzzleGameMain::Instance() && IsOpen() && ActivityUtil::IsLevelFromMainline(GameLevelManager::LevelFromActivity))
    StoreProgressBeforeLevel();
}

void LanternActivity::BuildPlotHandler() {
  const auto isOpen = [](PlotCondition raised) {
    return (raised & PlotCondition::InOpenPeriodWithoutStartPlot) != PlotCondition::None &&
           ActivityManager::Instance()->IsActivityOpen(ActivityManager::LANTERN);
  };
  _plotHandler = std::make_unique<PlotHandler>(std::vector<PlotBranch>{{isOpen, "Act_MainThread_Start_Complete"}});
}

void LanternActivity::SaveData() { SaveActivityData(); }

void LanternActivity::ResetData() { ActivityBase::Reset(); }

void LanternActivity::StageChangeCallback() {
  constexpr int Hour = 3600;
  const int hoursLeft = (SecondsToClose() + Hour - 1) / Hour;
  SensorsAnalysisManager::Instance()->ColorActivity(hoursLeft, static_cast<int>(GetTotalProgress()));
}

// ---- Stages

int LanternActivity::NextStageId() const {
  const Ref<ActivityStageBase> last = GetLastRewardedStage();
  return last ? last->StageId + 1 : 1;
}

Ref<ActivityStageBase> LanternActivity::StageInWork() const {
  const Ref<ActivityStageBase> next = GetStage(NextStageId());
  return next ? next : StageAt(StageCount() - 1);
}

void LanternActivity::StoreProgressBeforeLevel() {
  const Ref<ActivityStageBase> stage = StageInWork();
  if (!stage) return;
  _startLevelPreStateMsg = PreStateMsg{.StageIndex = NextStageId(),
                                       .LastProgress = static_cast<int>(stage->Goal()->Progress()),
                                       .LastProgressTotal = static_cast<int>(stage->Goal()->GoalQuantity())};
}

// ---- Reactions to levels

void LanternActivity::OnActUniEvent(const ActivityUniqueEvent& e) {
  ActivityEntityBase::OnActUniEvent(e);
  const bool isMainline = ActivityUtil::IsLevelFromMainline(e.ActId);
  const auto* question = e.Type == ActUniEventType::PanelStartLevelComponent
                             ? dynamic_cast<ActEventDataPrepareStartLevelComponent*>(e.ExtraData.get())
                             : nullptr;
  // IsOpened() stays true after the event is completed. This is needed here: the win that lights the last lantern
  // completes the event, and the gift for this win must still be granted and shown.
  if (IsOpened() && isMainline) {
    if (e.Type == ActUniEventType::LevelSucc) return OnLevelSucc();
    if (_startLevelPreStateMsg && question && question->ComponentUsage == EStartLevelComponentUsage::LevelSucc) {
      const PreStateMsg preState = *std::exchange(_startLevelPreStateMsg, {});
      return OnPrepareForPanelStartLevel(*question, &preState);
    }
  }
  if (e.Type == ActUniEventType::LevelStart) {  // also if the event is over, so that the next panel shows no old data
    IsLastLevelFailed.reset();
    _startLevelPreStateMsg.reset();
  }
  if (!IsOpen()) return;
  if (e.Type == ActUniEventType::LevelStart && isMainline) {
    StoreProgressBeforeLevel();
  } else if (e.Type == ActUniEventType::LevelFail && isMainline) {
    IsLastLevelFailed = true;
  } else if (question && isMainline) {
    OnPrepareForPanelStartLevel(*question, nullptr);
  }
}

/// Grants the gifts of the completed stages. Called after a win, or after the next start of the game if it
/// was killed right after the win.
void LanternActivity::OnLevelSucc() {
  for (const Ref<ActivityStageBase>& stage : GetAllCompletedStages()) {
    const int stageId = stage->StageId;
    ActivityManager::Instance()->SendReward(ActivityId, stageId, true);
    // The home scene shows this gift later if the player doesn't see it on the panel after the level.
    if (const int bonusId = GetStageBonusId(stageId)) UnseenPrizeList::Record(bonusId);
    if (_startLevelPreStateMsg) _startLevelPreStateMsg->LastRewardedStage = stageId;
    _isNewestUnseen = true;
  }
  IsLastLevelFailed = false;
}

void LanternActivity::OnPrepareForPanelStartLevel(const ActEventDataPrepareStartLevelComponent& question,
                                                  Link<const PreStateMsg> preState) {
  auto shown = std::make_shared<LanternActLevelStartComponentData>();
  shown->SoringOrder = -SecondsToClose();
  if (const Ref<ActivityStageBase> stage = StageInWork()) {
    shown->Progress = static_cast<int>(stage->Goal()->Progress());
    shown->ProgressTotal = static_cast<int>(stage->Goal()->GoalQuantity());
  }
  if (preState) {
    shown->ToProgress = std::exchange(shown->Progress, preState->LastProgress);
    shown->ToProgressTotal = std::exchange(shown->ProgressTotal, preState->LastProgressTotal);
    shown->IsStageUp = NextStageId() != preState->StageIndex;
    if (const auto row = ActivityUtil::GetActivityStageInfoConfig(ActivityId, preState->LastRewardedStage))
      if (const auto bonus = ActivityUtil::GetBonusItemInfos(*row)) shown->LevelSuccBonus = *bonus;
  }
  question.RaiseAction("Lantern/CStartLevelLantern", shown);
}

// ---- Home scene

bool LanternActivity::ProcessScreenplay(bool) {
  LightLanterns(false);
  return false;
}

void LanternActivity::LightLanterns(bool withNewest) {
  _isNewestUnseen &= !withNewest;
  const int newest = NextStageId() - 1 - _isNewestUnseen;
  for (int id = 1; id <= StageCount(); ++id) {
    const auto lantern = RegionManager::Instance()->FindFacilityByGUID(Format(LanternId, id));
    if (!lantern || !lantern->IsVisible()) continue;
    const bool shines = id <= newest;
    if (shines && lantern->IsTrash()) lantern->SetAsNew();
    if (!shines && !lantern->IsTrash()) lantern->SetAsTrash();
    lantern->SwitchLamp(shines);
  }
}

void LanternActivity::OnScreenPlayPause(const EventScreenPlayPauseEnter& event) {
  if (event.Key != LightKey) return;
  const bool isNew = _isNewestUnseen;
  LightLanterns(true);
  if (!isNew) return;
  Swell(RegionManager::Instance()->FindFacilityByGUID(Format(LanternId, NextStageId() - 1)));
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::LightBulb);
}

/// Scales the lantern around its paper, not around the feet of its poles.
void LanternActivity::Swell(Ref<FacilityBase> lantern) {
  if (!lantern) return;
  const Vector3 stands = lantern->GetTransform()->LocalPosition();
  const auto show = [place = lantern->GetTransform(), stands](float size) {
    place->SetLocalScale({size, size, 1});
    place->SetLocalPosition(stands - PaperAboveTheFeet * (size - 1));
  };
  tweens::Change(lantern->Object(), [] { return 1.0f; }, show, SwollenSize, SwellSeconds / 2).Repeated(2, true);
}

bool LanternActivity::ProcessCancelableScreenplay(bool skip) {
  if (skip || !IsOpen()) return false;
  if (std::exchange(IsLastLevelFailed, {}) == true)
    if (const auto row = GetActContentConfig()) ActivityUtil::StartScreenPlay(row->FailSpot, "", ActivityId, "");
  return false;
}
