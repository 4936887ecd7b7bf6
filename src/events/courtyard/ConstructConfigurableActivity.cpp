#include "events/courtyard/ConstructConfigurableActivity.h"

#include "config/ConfManager.h"
#include "config/sheets/events/ActivityContentInfoSheet.h"
#include "config/sheets/events/ActivityCurrencyInfoSheet.h"
#include "config/sheets/items/BonusItemInfoSheet.h"
#include "content/GameAssetManager.h"
#include "content/scripts/LuaManager.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "events/ActivityUtil.h"
#include "events/courtyard/ConstructPreSuccData.h"
#include "events/entrances/ActivityEntranceManagerContainer.h"
#include "player/UserInfoManager.h"
#include "player/cloud/SaveBase.h"
#include "services/reports/SensorsAnalysisManager.h"
#include "services/reports/TriggerEventPattern.h"
#include "ui/panels/PopPanelManager.h"

using Tessel::Construct::UserInfoManager;
using Tessel::Lua::LuaManager;
using Configer = ConstructActivityConfiger;

namespace {

Ref<ConstructConfigurableActivity> EventOf(const std::string& id) {
  return ActivityManager::Instance()->GetActivity<ConstructConfigurableActivity>(id);
}

}  // namespace

void ConstructConfigurableActivity::Init(Shared<const Protocol::ActivityData> data) {
  ConstructActivityBase::Init(std::move(data));
  Configer::Init(ActivityId);
  const auto row = ConfManager::Instance()->LoadActivityCurrencyInfoSheet()->First(
      [this](const ActivityCurrencyInfoData& row) { return row.ActivityId == ActivityId; });
  _baseCoinAddValue = row ? row->ClaimRatio : 1;
  ActivityEntranceManagerContainer::Instance()->RegisterEntrance(
      EntranceId(),
      [id = ActivityId] {
        const auto event = EventOf(id);
        return event && event->ConstructOpen();
      },
      OpenMainPanel, [id = ActivityId](Ref<RichText> label) { ActivityUtil::ActCloseTimeWriteTmp(id, label); });
}

void ConstructConfigurableActivity::Destroy() {
  ConstructActivityBase::Destroy();
  ActivityEntranceManagerContainer::Instance()->RemoveEntrance(EntranceId());
}

// ---- Tokens from won levels

Ref<ActivityBase> ConstructConfigurableActivity::DoubleAct() const {
  return ActivityManager::Instance()->GetActivity(ActivityManager::CONSTRUCT_DOUBLE);
}
bool ConstructConfigurableActivity::ConstructOpen() const { return IsInCurrentOpenPeriod(); }
bool ConstructConfigurableActivity::ConstructReward() const { return IsInCurrentRewardPeriod(); }
bool ConstructConfigurableActivity::IsDoubleActOpen() const {
  return ConstructOpen() && DoubleAct() && DoubleAct()->IsInOpenPeriod();
}
int ConstructConfigurableActivity::GetAddTokenValue() const { return _baseCoinAddValue * (IsDoubleActOpen() ? 2 : 1); }

std::string ConstructConfigurableActivity::GetLevelAnalysisInfo() const {
  if (!ConstructOpen()) return "";
  return IsDoubleActOpen() ? Configer::GetAnalysisLevelDouble() : Configer::GetAnalysisLevelSingle();
}

void ConstructConfigurableActivity::OnActUniEvent(const ActivityUniqueEvent& e) {
  ConstructActivityBase::OnActUniEvent(e);
  if (!ConstructOpen() || !ActivityUtil::IsLevelFromMainline(e.ActId)) return;
  if (e.Type == ActUniEventType::LevelSucc) OnLevelSucc();
  if (e.Type == ActUniEventType::LevelStartCost)  // preload the panel that a win opens
    GameAssetManager::Instance()->LoadAssetAsync<SceneObject>("Prefabs/UI/" + Configer::GetPanelPresucc(), {});
}

void ConstructConfigurableActivity::OnLevelSucc() {
  auto gain = std::make_shared<ConstructPreSuccData>();
  gain->IsDoubleActOpen = IsDoubleActOpen();
  gain->FromValue = GetTokenValue();
  gain->AddValue = GetAddTokenValue();
  Data()->NeedShowSummaryPlot = true;
  SetAddTokenValue(gain->AddValue);
  gain->ToValue = GetTokenValue();
  ShowPreSuccessPanelIfJoined(Configer::GetPanelPresucc(), gain);
  SensorsAnalysisManager::Instance()->GetOtherCoins(_tokenId, gain->AddValue);
}

// ---- Panels

void ConstructConfigurableActivity::OnTokenIconButtonClick() {
  LuaManager::OpenLuaPanel(IsCompleted() ? Configer::GetPanelDecDone() : Configer::GetPanelIns());
  WwiseAudioManager::Instance()->PostEvent(Configer::GetSoundTokenClick());
}

void ConstructConfigurableActivity::OpenMainPanel() {
  const auto event = EventOf(Configer::GetActId());
  if (event && event->ConstructOpen()) LuaManager::OpenLuaPanel(Configer::GetPanelMain());
}

void ConstructConfigurableActivity::OnBuyDecCancel() { OpenMainPanel(); }

void ConstructConfigurableActivity::OnBuyDecLackOfCoin() {
  if (!ConstructOpen()) return;  // levels no longer give tokens
  ScriptTable data = LuaManager::NewTable();
  data.Set("onApply", Callback<void()>(&ActivityUtil::TryOpenStartLevel));
  data.Set("onCancel", Callback<void()>(&OpenMainPanel));
  LuaManager::OpenLuaPanel(Configer::GetPanelLackCoin(), data);
}

Callback<void(bool, const std::string&)> ConstructConfigurableActivity::GetLastStageRewardEndCallBack() {
  return [](bool isInterrupted, const std::string&) {
    if (!isInterrupted)
      PopPanelManager::Instance()->ShowBeforeOthers([] {
        LuaManager::OpenLuaPanel(Configer::GetPanelDecDone());
        return true;
      });
  };
}

// ---- After the event: exchange of unused tokens, then the summary

/// Returns true if the event is closed and the player owns all decorations. Later runs don't invite such a player, so
/// no later reward period follows, and unused tokens must be exchanged now.
bool ConstructConfigurableActivity::IsClosedAndAllBought() const {
  const int owned = GetBoughtActivityRepairStyleCount();
  return owned > 0 && owned == std::ssize(GetActivityRepairList()) && !ConstructOpen();
}

bool ConstructConfigurableActivity::CheckCanRecycle() {
  return (GetTokenValue() > 0 || Data()->RecycleData) && (ConstructReward() || IsClosedAndAllBought());
}

void ConstructConfigurableActivity::RecycleCoin() {
  if (!Data()->RecycleData && GetTokenValue() > 0) OnRecycle(_tokenId);
}

void ConstructConfigurableActivity::ProcessPopPanels(std::vector<Callback<bool()>>& popPanels) {
  RecycleUnusedTokens();
  if (Data()->RecycleData) popPanels.push_back({this, &ConstructConfigurableActivity::OpenRecyclePanel});
}

bool ConstructConfigurableActivity::OpenRecyclePanel() {
  if (!Data()->RecycleData) return false;
  ScriptTable data = LuaManager::NewTable();
  data.Set("onApply", Callback<void()>([id = ActivityId] {
             if (const auto event = EventOf(id)) event->GrantRecycleReward();
           }));
  data.Set("RecycleData", Data()->RecycleData);
  data.Set("RecycleFromValue", Data()->RecycleShowData);
  LuaManager::OpenLuaPanel(Configer::GetPanelRecycleCoin(), data);
  return true;
}

void ConstructConfigurableActivity::GrantRecycleReward() {
  const auto items = std::exchange(Data()->RecycleData, nullptr);
  if (!items) return;
  // Clear only these fields. The next run may have begun, and its tokens and its summary must stay. Save them before
  // the items are granted. Otherwise an error could prevent the save, and the items would be granted again.
  Data()->RecycleShowData = Data()->RecycleRun = 0;
  SaveData();
  // If the player has two devices, the same tokens can be exchanged on both. So the saves of the devices may differ in
  // these items. Such a difference alone must not make the player choose between the saves.
  SaveBase::GrantWithoutConflict([&] {
    UserInfoManager::Instance()->ReceiveCustomBonus(
        UserInfoManager::BonusLines(items->begin(), items->end()),
        TriggerEventPattern::Instance()->ActivityReward(ActivityId, RECYCLE_REWARD_TYPE), true);
  });
  SensorsAnalysisManager::Instance()->RewardGet(Configer::GetAnalysisRewardType(), RECYCLE_REWARD_TYPE);
}

bool ConstructConfigurableActivity::ProcessScreenplay(bool skip) {
  if (skip || !ConstructReward() || !Data()->NeedShowSummaryPlot || Data()->RecycleData || GetTokenValue() > 0)
    return false;
  Data()->NeedShowSummaryPlot = false;
  SaveData();
  ActivityManager::Instance()->PlaySummaryPlot(ActivityId);
  return true;
}
