#pragma once
#include "events/courtyard/ConstructActivityBase.h"
#include "events/courtyard/ConstructActivityConfiger.h"

/// The home is decked for the longest night. While its double days run, a level pays twice.
class ConstructConfigurableActivity : public ConstructActivityBase {
 public:
  void Init(Shared<const Protocol::ActivityData> data) override;
  void Destroy() override;
  void OnActUniEvent(const ActivityUniqueEvent& e) override;
  void ProcessPopPanels(std::vector<Callback<bool()>>& popPanels) override;
  bool OwesThePlayer() override { return Data()->RecycleData || CheckCanRecycle(); }
  bool HasFarewell() override { return CheckCanRecycle() && Data()->RecycleData; }
  bool ProcessScreenplay(bool skip) override;

  /// Also on the way back from other panels. Nothing comes once the event is over.
  static void OpenMainPanel();
  void OnTokenIconButtonClick() override;
  void OnBuyDecCancel() override;
  void OnBuyDecLackOfCoin() override;
  Callback<void(bool, const std::string&)> GetLastStageRewardEndCallBack() override;
  bool CheckCanRecycle() override;
  void RecycleCoin() override;
  /// False when there is nothing to hand over.
  bool OpenRecyclePanel();

  PROPERTY Ref<ActivityBase> DoubleAct() const;
  PROPERTY bool ConstructOpen() const;
  PROPERTY bool ConstructReward() const;
  PROPERTY bool IsDoubleActOpen() const;
  /// What a won level pays now.
  PROPERTY int GetAddTokenValue() const;
  /// Marks the reports of levels; empty while it is not open.
  std::string GetLevelAnalysisInfo() const;

  static constexpr int RECYCLE_REWARD_TYPE = 5;

 private:
  void OnLevelSucc();
  void GrantRecycled();
  bool IsBehindAllRuns() const;

  int _tokenId = ConstructActivityConfiger::GetActTokenId();
  int _baseCoinAddValue = 1;  // before doubling
};
