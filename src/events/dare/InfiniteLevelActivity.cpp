#include "events/dare/InfiniteLevelActivity.h"

#include "config/ConfManager.h"
#include "config/sheets/RandomLevelInfoSheet.h"
#include "config/sheets/events/ActivityStageInfoSheet.h"
#include "content/GameAssetManager.h"
#include "content/scripts/LuaManager.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "events/ActivityUtil.h"
#include "events/PaidPrizes.h"
#include "events/entrances/ActivityEntranceManagerContainer.h"
#include "framework/clock/TimeUtility.h"
#include "player/Lists.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "services/audio/WwiseAudioManager.h"
#include "ui/TranslateManager.h"
#include "ui/panels/PopPanelManager.h"

using Tessel::Lua::LuaManager;

namespace {

using Level = LevelArrangeData::LevelArrangeItem;
using Levels = std::vector<Level>;

Levels AllLevels() {
  const auto catalogue =
      GameAssetManager::Instance()->LoadUnRecycleAsset<LevelArrangeData>(LevelArrangeData::DATA_PATH);
  return catalogue ? catalogue->GetGameAllDatas() : Levels();
}

/// One of those that fit the row, or else one of its difficulty, or else any. None when nothing is left.
const Level* SelectQualifiedLevels(const Levels& levels, const RandomLevelInfoData& row,
                                   const std::vector<std::string>& drawn) {
  const std::vector<std::string> area = Split(row.DifficultyArea, '-'), except = Split(row.ExceptTarget, '|');
  const int least = TryParse<int>(area[0]).value_or(0), most = TryParse<int>(area.back()).value_or(0);
  std::array<std::vector<const Level*>, 3> choices;  // the best first
  for (const Level& level : levels) {
    if (std::ranges::count(drawn, level.LevelName)) continue;
    const bool isInArea = level.Difficulty >= least && level.Difficulty <= most;
    const bool hasExcepted = std::ranges::any_of(
        level.TargetType, [&](const std::string& target) { return std::ranges::count(except, target) > 0; });
    choices[isInArea ? hasExcepted : 2].push_back(&level);
  }
  for (const auto& fitting : choices)
    if (!fitting.empty()) return fitting[Random::Int(static_cast<int>(fitting.size()))];
  return nullptr;
}

}  // namespace

Ref<InfiniteLevelActivity> InfiniteLevelActivity::Instance() {
  static const std::string id = ActivityManager::INFINITE_LEVEL;  // asked for each second, and too long to be free
  return ActivityManager::Instance()->GetActivity<InfiniteLevelActivity>(id);
}

// ---- Its record

void InfiniteLevelActivity::Init(Shared<const Protocol::ActivityData> data) {
  ActivityEntityBase::Init(std::move(data));
  InitializeActivity();
  RegisterEntrance();
  // A server's save makes events anew in the middle of a level.
  _hasPlayed = PuzzleGameMain::Instance() && GameLevelManager::LevelFromActivity == ActivityId;
}

/// Once an update has brought new levels, the play button leads to those, and what he has earned here still counts for
/// a while.
void InfiniteLevelActivity::RegisterEntrance() const {
  ActivityEntranceManagerContainer::Instance()->RegisterEntrance(
      EntranceId(),
      [] {
        const auto dare = Instance();
        return dare && dare->IsOpened() && GameLevelManager::HasNewLevel();
      },
      [] { LuaManager::OpenLuaPanel("PanelEndless"); },
      [](Ref<RichText> label) {
        if (const auto dare = Instance(); dare && label)
          label->SetText(TimeUtilityLua::SecondsToTimeString(dare->GetRestDelayCloseTime()));
      });
}

void InfiniteLevelActivity::Destroy() {
  ActivityEntityBase::Destroy();
  ActivityEntranceManagerContainer::Instance()->RemoveEntrance(EntranceId());
}

void InfiniteLevelActivity::ReloadActivity(Shared<const Protocol::ActivityData> data) {
  ActivityEntityBase::ReloadActivity(std::move(data));
  InitializeActivity();
}

void InfiniteLevelActivity::Reset() {
  ActivityEntityBase::Reset();
  ResetData();
}

bool InfiniteLevelActivity::ReadData() {
  if (const auto saved = std::dynamic_pointer_cast<InfiniteLevelData>(GetMiscData())) {
    Data = *saved;
    Data.DiscCount = std::max(Data.DiscCount, 0);  // a damaged one would take wins that bring nothing
  } else {
    Data = {};
    StartRound();
  }
  SaveData();
  return true;
}

void InfiniteLevelActivity::SaveData() { SaveMiscData(&Data); }

void InfiniteLevelActivity::ResetData() {
  SaveMiscData(nullptr);
  ReadData();
}

// ---- Its levels

LevelFigures InfiniteLevelActivity::GetLevelFigures() {
  LevelFigures figures{.Level = Data.LevelIndex, .Place = Data.LevelIndex, .Round = Data.PassRound};
  if (InDelayClosePeriod) figures.GraceLeft = GetRestDelayCloseTime();
  return figures;
}

void InfiniteLevelActivity::OnActUniEvent(const ActivityUniqueEvent& e) {
  ActivityEntityBase::OnActUniEvent(e);
  if (!Enabled() || e.ActId != ActivityId) return;
  if (e.Type == ActUniEventType::LevelStart) _hasPlayed = true;
  if (e.Type != ActUniEventType::LevelSucc) return;
  ++Data.LevelIndex;
  Data.DiscCount = HeldAfter(Data.DiscCount, 1);
  SaveData();
}

void InfiniteLevelActivity::ProcessPopPanels(std::vector<Callback<bool()>>& popPanels) {
  if (!_hasPlayed) return;
  // It leads on into the next level. When he leaves before its turn, it waits.
  popPanels.push_back(PopPanelManager::Last([event = Ref(this)] {
    return event && event->_hasPlayed && ActivityUtil::OpenPanel("PanelEndless", event->ActivityId);
  }));
}

std::vector<Shared<const RandomLevelInfoData>> InfiniteLevelActivity::LevelConfs() const {
  const auto rows =
      ConfManager::Instance()->LoadRandomLevelInfoSheet()->GetRandomLevelInfoDataList(ActivityManager::INFINITE_LEVEL);
  return rows ? *rows : std::vector<Shared<const RandomLevelInfoData>>();
}

std::vector<std::string> InfiniteLevelActivity::NewLevelSortingCombination() const {
  const Levels levels = AllLevels();
  std::vector<std::string> drawn;
  for (const auto& row : LevelConfs()) {
    const Level* level = SelectQualifiedLevels(levels, *row, drawn);
    drawn.push_back(level ? level->LevelName : "");
  }
  return drawn;
}

void InfiniteLevelActivity::StartRound() {
  Data.LevelSortingCombination = NewLevelSortingCombination();
  Data.LevelIndex = 0;
}

std::string InfiniteLevelActivity::GetLevel() {
  const auto& round = Data.LevelSortingCombination;
  const auto isNext = [&] { return Data.LevelIndex >= 0 && Data.LevelIndex < std::ssize(round); };
  if (!isNext() || IsLevelInvalid(round[Data.LevelIndex])) {
    StartRound();
    SaveData();
  }
  return isNext() ? round[Data.LevelIndex] : "";
}

bool InfiniteLevelActivity::IsLevelInvalid(const std::string& levelName) const {
  return !GameLevelManager::IsLevelExist(levelName);
}

int InfiniteLevelActivity::GetCurrentLevelHardness() {
  const std::string name = GetLevel();
  const Levels levels = AllLevels();
  const auto level = std::ranges::find(levels, name, &Level::LevelName);
  return level == levels.end() ? 0 : level->Difficulty;
}

std::string InfiniteLevelActivity::GetLevelTitle() const {
  return TranslateManager::Instance()->Translate("Infinity_title_s2");
}

bool InfiniteLevelActivity::CanShowInStatusBar() {
  Update();
  return Enabled() && ActState() > EActivityState::Notice;
}

// ---- Its stages

int InfiniteLevelActivity::GetPreSettleStatus() const {
  const auto last = GetLastRewardedStage();
  return last ? last->StageId : 0;
}

int InfiniteLevelActivity::GetStageReward(int stageId) const { return GetStageBonusId(stageId); }

int InfiniteLevelActivity::GetStageTargetQuantity(int stageId) const {
  const auto stage = stageId ? GetStage(stageId) : nullptr;
  return stage ? static_cast<int>(stage->Goal()->GoalQuantity()) : 0;
}

int InfiniteLevelActivity::CheckSettle() {
  _hasPlayed = false;  // he sees what it has brought
  Update();
  if (ActState() == EActivityState::Rewarded) {
    const bool isOver = InDelayClosePeriod;
    if (isOver) CloseDelayClose();
    ++Data.PassRound;
    ActivityEntityBase::Reset();  // the event's own would take discs and rounds, too
    StartRound();
    SaveData();
    return isOver ? NeedClose : RoundClear;
  }
  if (ActState() == EActivityState::Closed) return NeedClose;
  const auto waiting = GetCompletedStage();
  return waiting ? waiting->StageId : -1;
}

int InfiniteLevelActivity::SettleOne(Callback<void()> onComplete) {
  Update();
  const int stageId = PayStage();
  if (stageId < 0) {
    onComplete();
    SaveData();
    return -1;
  }
  const auto row = ActivityUtil::GetActivityStageInfoConfig(ActivityId, stageId);
  OpenBonusPanel(row ? row->RewardPackageId : "", "", onComplete);
  return stageId;
}

/// Gives its id, or -1 when none waits. The tick may have switched the event off, and then nothing is paid.
int InfiniteLevelActivity::PayStage() {
  const auto stage = GetCompletedStage();
  if (!stage) return -1;
  const int stageId = stage->StageId, price = static_cast<int>(stage->Goal()->GoalQuantity());
  ActivityManager::Instance()->SendReward(ActivityId, stageId, false);
  if (!stage->IsRewarded()) return -1;
  Data.DiscCount -= price;
  SaveData();
  return stageId;
}

/// A start of the game may find it over before the record was read.
void InfiniteLevelActivity::LeaveRun() {
  ReadData();
  for (int stageId = PayStage(); stageId >= 0; stageId = PayStage())
    if (const int bonusId = GetStageReward(stageId)) PaidPrizes::Note(bonusId);
}

void InfiniteLevelActivity::OpenBonusPanel(const std::string& rewardPackageId, const std::string& skin,
                                           Callback<void()> onComplete) {
  const int bonusId = TryParse<int>(rewardPackageId).value_or(0);
  if (bonusId < 1) return;
  ScriptTable data = LuaManager::NewTable();
  data.Set("OnFinish", Callback<void()>([] { LuaManager::FireLuaEvent("OnMainInfoChanged", LuaManager::NewTable()); }));
  data.Set("OnTotalFinish", onComplete);
  PaidPrizes::Show(bonusId, skin, data);
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::GiftOpen);
}
