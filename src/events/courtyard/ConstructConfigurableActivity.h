#pragma once
#include "events/courtyard/ConstructActivityBase.h"
#include "events/courtyard/ConstructActivityConfiger.h"

/// The courtyard event: the player decorates the home for the longest night of the year. On double days a won level
/// gives twice as many tokens.
class ConstructConfigurableActivity : public ConstructActivityBase {
 public:
  void Init(Shared<const Protocol::ActivityData> data) override;
  void Destroy() override;
  void OnActUniEvent(const ActivityUniqueEvent& e) override;
  void ProcessPopPanels(std::vector<Callback<bool()>>& popPanels) override;
  bool HasUnclaimedRewards() override { return Data()->RecycleData || CheckCanRecycle(); }
  bool IsEndSceneDue() override { return CheckCanRecycle() && Data()->RecycleData; }
  bool ProcessScreenplay(bool skip) override;

  /// Opens the main panel, also on the way back from other panels. Does nothing if the event is over.
  static void OpenMainPanel();
  void OnTokenIconButtonClick() override;
  void OnBuyDecCancel() override;
  void OnBuyDecLackOfCoin() override;
  Callback<void(bool, const std::string&)> GetLastStageRewardEndCallBack() override;
  bool CheckCanRecycle() override;
  void RecycleCoin() override;
  /// Opens the panel that gives the player the items for their unused tokens. Returns false if there are no such items.
  bool OpenRecyclePanel();

  /// Returns the event that doubles the tokens, or null.
  PROPERTY Ref<ActivityBase> DoubleAct() const;
  PROPERTY bool ConstructOpen() const;
  /// True during the reward period.
  PROPERTY bool ConstructReward() const;
  PROPERTY bool IsDoubleActOpen() const;
  /// Returns how many tokens a won level gives now.
  PROPERTY int GetAddTokenValue() const;
  /// Returns the event's label for analytics reports about levels. Empty if the event isn't open.
  std::string GetLevelAnalysisInfo() const;

  static constexpr int RECYCLE_REWARD_TYPE = 5;

 private:
  void OnLevelSucc();
  void GrantRecycleReward();
  bool IsClosedAndAllBought() const;

  int _tokenId = ConstructActivityConfiger::GetActTokenId();
  int _baseCoinAddValue = 1;  // tokens for a won level, before doubling
};
