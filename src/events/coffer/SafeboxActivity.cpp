#include "events/coffer/SafeboxActivity.h"

#include "config/ConfManager.h"
#include "config/sheets/events/ActivityCurrencyInfoSheet.h"
#include "config/sheets/events/SafeboxInfoSheet.h"
#include "config/sheets/shop/PayerLevelSheet.h"
#include "content/scripts/LuaManager.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "events/ActivityUtil.h"
#include "events/entrances/ActivityEntranceManagerContainer.h"
#include "home/scene/ConstructManager.h"
#include "player/Lists.h"
#include "services/reports/SensorsAnalysisManager.h"
#include "ui/panels/PopPanelCSDefine.h"

using Tessel::Lua::LuaManager;

namespace {

Ref<SafeboxActivity> Coffer() {
  return ActivityManager::Instance()->GetActivity<SafeboxActivity>(ActivityManager::SAFEBOX);
}

}  // namespace

void SafeboxActivity::Init(Shared<const Protocol::ActivityData> data) {
  ReadBaseValues();  // first, because the base class may start a new run, which needs these values
  ActivityEntityBase::Init(std::move(data));
  RegisterEntrance();
}

void SafeboxActivity::ReadBaseValues() {
  const auto row = ConfManager::Instance()->LoadActivityCurrencyInfoSheet()->First(
      [this](const ActivityCurrencyInfoData& row) { return row.ActivityId == ActivityId; });
  if (!row) return;
  _coinToTokenRatio = row->ClaimRatio;
  _tokenTriggerThreshold = row->TriggerThreshold;
  _tokenMaxLimit = row->MaxLimit;
}

void SafeboxActivity::RegisterEntrance() {
  ActivityEntranceManagerContainer::Instance()->RegisterEntrance(
      EntranceId(),
      [] {
        const auto coffer = Coffer();
        return coffer && coffer->CanTakePartOrBuy();
      },
      [] { LuaManager::OpenLuaPanel(PopPanelCSDefine::PSafeboxMain); },
      [id = ActivityId](Ref<RichText> label) { ActivityUtil::ActCloseTimeWriteTmp(id, label); });
}

void SafeboxActivity::Destroy() {
  ActivityEntityBase::Destroy();
  ActivityEntranceManagerContainer::Instance()->RemoveEntrance(EntranceId());
}

// ---- Saved data

void SafeboxActivity::SaveData() { SaveMiscData(_data.get()); }

bool SafeboxActivity::ReadData() {
  _data = StoredMiscDataOr(NewRecord());
  _tokenTriggerThreshold = _data->TriggerThresholdOverride;
  _tokenMaxLimit = _data->MaxLimitOverride;
  if (_data->CoinToTokenRatioOverride == 0) {
    const auto row = SafeboxConf(_data->PayerType);
    _data->CoinToTokenRatioOverride = row ? row->ClaimRatioOverride : _coinToTokenRatio;
  }
  _coinToTokenRatio = _data->CoinToTokenRatioOverride;
  SaveData();
  return true;
}

Shared<SafeboxActivityData> SafeboxActivity::NewRecord() const {
  auto record = std::make_shared<SafeboxActivityData>();
  record->PayerType = ConfManager::Instance()->LoadPayerLevelSheet()->GetPlayerPayType();
  const auto row = SafeboxConf(record->PayerType);
  record->MaxLimitOverride = row ? row->MaxLimitOverride : _tokenMaxLimit;
  record->TriggerThresholdOverride = row ? row->TriggerThresholdOverride : _tokenTriggerThreshold;
  record->CoinToTokenRatioOverride = row ? row->ClaimRatioOverride : _coinToTokenRatio;
  return record;
}

Shared<const SafeboxInfoData> SafeboxActivity::SafeboxConf(const std::string& payerType) {
  return ConfManager::Instance()->LoadSafeboxInfoSheet()->GetSafeboxInfoData(payerType);
}

std::string SafeboxActivity::GetDataInfo() const { return ActivityUtil::ObjectToJsonBySpace(_data.get()); }

// ---- State

bool SafeboxActivity::SafeboxEnablePrecondition() const {
  return IsPrerequisiteComplete() && _data && !_data->HasBought;
}
bool SafeboxActivity::SafeboxOpen() const { return IsInCurrentOpenPeriod() && SafeboxEnablePrecondition(); }
bool SafeboxActivity::SafeboxReward() const { return IsInCurrentRewardPeriod() && SafeboxEnablePrecondition(); }
bool SafeboxActivity::AcceptsGold() const { return SafeboxOpen() && !IsFull(); }
bool SafeboxActivity::CanTakePartOrBuy() const { return SafeboxOpen() || (SafeboxReward() && CanBuy()); }
int SafeboxActivity::SafeboxTokenValue() const { return _data ? _data->SafeboxTokenValue : 0; }
bool SafeboxActivity::IsFull() const { return SafeboxTokenValue() >= _tokenMaxLimit; }
bool SafeboxActivity::CanBuy() const { return SafeboxTokenValue() >= _tokenTriggerThreshold; }
int SafeboxActivity::TokenTriggerThreshold() const { return _tokenTriggerThreshold; }
int SafeboxActivity::TokenMaxLimit() const { return _tokenMaxLimit; }
int SafeboxActivity::GetCoinValueToTriggerThreshold() const { return _tokenTriggerThreshold - SafeboxTokenValue(); }
float SafeboxActivity::Progress() const {
  return _tokenMaxLimit ? static_cast<float>(SafeboxTokenValue()) / static_cast<float>(_tokenMaxLimit) : 0;
}

bool SafeboxActivity::OpenMainPanelUsingNormalAnimation() {
  if (!_data) return true;
  const bool wasOpened = std::exchange(_data->HasOpenedMainPanel, true);
  SaveData();
  return wasOpened;
}

// ---- Gold from won levels

int SafeboxActivity::PuzzleResultRewardCoin() const { return ConstructManager::Instance()->PuzzleResult().RewardCoin; }
int SafeboxActivity::PuzzleAddRewardCoin() const { return _coinToTokenRatio * PuzzleResultRewardCoin(); }
int SafeboxActivity::GetLevelPassAddCoinValueForSensorsAnalysis() const { return PuzzleAddRewardCoin(); }

void SafeboxActivity::OnActUniEvent(const ActivityUniqueEvent& e) {
  ActivityEntityBase::OnActUniEvent(e);
  if (e.Type == ActUniEventType::LevelSucc && SafeboxOpen()) OnLevelSucc();
}

void SafeboxActivity::OnLevelSucc() {
  const int added = PuzzleAddRewardCoin();
  if (IsFull() || added <= 0) return;
  auto shown = std::make_shared<SafeboxSuccData>();
  shown->FromTokenValue = SafeboxTokenValue();
  AddSafeboxTokenValue(added);
  shown->ToTokenValue = SafeboxTokenValue();
  shown->CollectTokenValue = shown->ToTokenValue - shown->FromTokenValue;
  shown->GameCoinValue = PuzzleResultRewardCoin();
  ShowPreSuccessPanelIfJoined(PopPanelCSDefine::PSafeboxPreSuccess, shown);
}

void SafeboxActivity::AddSafeboxTokenValue(int value) {
  if (!_data) return;
  _data->SafeboxTokenValue = std::min(QuantityAfterChange(_data->SafeboxTokenValue, value), _tokenMaxLimit);
  if (IsFull()) SensorsAnalysisManager::Instance()->SafeboxFull(_tokenMaxLimit);
  SaveData();
}

void SafeboxActivity::SetSafeboxTokenValue(int value) {
  if (!_data) return;
  _data->SafeboxTokenValue = std::min(value, _tokenMaxLimit);
  SaveData();
}
