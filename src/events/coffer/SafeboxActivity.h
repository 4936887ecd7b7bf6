#pragma once
#include "events/ActivityEntityBase.h"
#include "puzzle/play/panels/LevelPanelQueue.h"

class PayResultDataInternal;
class SafeboxInfoData;

class SafeboxActivityData : public IActivityMiscData {
 public:
  int SafeboxTokenValue = 0;
  bool HasBought = false;
  bool HasOpenedMainPanel = false;
  // As they were for the player's payer level when the coffer was set up: later payments do not move them.
  int TriggerThresholdOverride = 0;
  int MaxLimitOverride = 0;
  std::string PayerType;
  int CoinToTokenRatioOverride = 0;
};

/// What a won level has dropped into the coffer.
class SafeboxSuccData : public LevelPanelData {
 public:
  int FromTokenValue = 0;
  int ToTokenValue = 0;
  int CollectTokenValue = 0;
  int GameCoinValue = 0;
};

/// A coffer that fills with every won level, and is sold for little with all that lies in it: once it holds enough,
/// also on the day after the event. Selling it ends the event for the player.
class SafeboxActivity : public ActivityEntityBase {
 public:
  void Init(Shared<const Protocol::ActivityData> data) override;
  void Destroy() override;
  void Reset() override;
  void OnActUniEvent(const ActivityUniqueEvent& e) override;
  void SaveData() override;
  bool ReadData() override;
  void ResetData() override;

  PROPERTY bool SafeboxEnablePrecondition() const;
  PROPERTY bool SafeboxOpen() const;
  PROPERTY bool SafeboxReward() const;
  PROPERTY int SafeboxTokenValue() const;
  PROPERTY bool IsFull() const;
  PROPERTY bool CanBuy() const;
  /// It fills, or can still be bought.
  bool IsOnOffer() const override;
  /// The next win brings more.
  bool Fills() const;
  PROPERTY float Progress() const;
  PROPERTY int TokenTriggerThreshold() const;
  PROPERTY int TokenMaxLimit() const;
  int GetCoinValueToTriggerThreshold() const;
  PROPERTY int PuzzleResultRewardCoin() const;
  PROPERTY int PuzzleAddRewardCoin() const;
  int GetLevelPassAddCoinValueForSensorsAnalysis() const;
  /// The product that opens it; empty for a payer level without one.
  std::string GetBuyId() const;
  static Shared<const SafeboxInfoData> SafeboxConf(const std::string& payerType);
  static std::string GetBoxSpineBuyState() { return "machine_spray"; }
  /// False the first time: then the panel has a show.
  bool OpenMainPanelUsingNormalAnimation();

  void AddSafeboxTokenValue(int value);
  void SetSafeboxTokenValue(int value);

  /// Sells it through the store. What onSuccPay is handed shows the gold, which is the player's by then.
  void TakeMyMoney(Callback<void(Callback<void()>)> onSuccPay, Callback<void()> onFail);
  /// An order of the coffer is for what lies in it now; of one that does not stand here, for the least that it can have
  /// held.
  static void NotePayment(PayResultDataInternal& order);
  /// The order is about to bring its goods. If the coffer stands here, it is sold, with what has come into it since.
  static void NoteDelivery(PayResultDataInternal& order);
  /// Pays the coffer that stands here, when a script has sold it otherwise. With the bonus of any other product it does
  /// nothing.
  static void CheckRebuy(int reBuyBonusId);

  std::string GetDataInfo() const;

 private:
  void SetBaseValues();
  void RegisterEntrance();
  Shared<SafeboxActivityData> NewRecord() const;
  void OnLevelSucc();

  Shared<SafeboxActivityData> _data;  // none only while it is being reset
  int _coinToTokenRatio = 1;
  int _tokenTriggerThreshold = 3000;
  int _tokenMaxLimit = 5000;
};
