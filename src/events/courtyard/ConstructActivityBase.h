#pragma once
#include "events/ActivityEntityBase.h"
#include "events/courtyard/ConstructActDataBase.h"
#include "events/tokens/ActivityTokenBase.h"

class ConstructActivityProgressBar;
class RepairGroupInfoData;
namespace Protocol {
class UserItem;
}

/// Won levels pay tokens, and tokens buy decorations for the home. The goals of its stages are numbers of bought
/// groups. Who owns a decoration stands in the repair records, so it outlasts the event.
class ConstructActivityBase : public ActivityEntityBase {
 public:
  using Groups = std::vector<Shared<const RepairGroupInfoData>>;
  /// Shows a purchase on a bar, or on none, and then ends it: with the stage's gift, and with the scene that waits. The
  /// callback comes in between.
  using BarAnimation = Callback<void(Ref<ConstructActivityProgressBar>, Callback<void()>)>;

  void Init(Shared<const Protocol::ActivityData> data) override;
  void ReloadActivity(Shared<const Protocol::ActivityData> data) override;
  void SaveData() override;
  bool ReadData() override;
  void ResetData() override;
  /// For the next run. What was bought in earlier ones has brought its gifts.
  void Reset() override;
  PROPERTY virtual Shared<ConstructActDataBase> Data();
  virtual void InitializeActivity();

  // ---- Tokens.
  int GetTokenValue();
  void SetTokenValue(int value);
  void SetAddTokenValue(int delta);
  virtual void OnTokenIconButtonClick() {}
  /// Asks the server for items in place of the tokens that are left. They wait in the record until the player takes
  /// them.
  void OnRecycle(int tokenId);
  virtual bool CheckCanRecycle() { return false; }
  virtual void RecycleCoin() {}
  void RecycleWhatIsLeft();

  // ---- What it sells, in the order of the sheet.
  Groups GetActivityRepairList() const;
  bool CheckHasBoughtRepairGroup(const RepairGroupInfoData& group) const;
  /// Without groups, of all that it sells.
  OrderedSet<std::string> GetBoughtActivityRepairStyleSet(const std::optional<Groups>& groups = {}) const;
  int GetBoughtActivityRepairStyleCount() const;
  /// Also while the event is away. A goal asks every second.
  static int CountUnbought(std::string_view activityId);
  /// Of all groups, for debug tools.
  void ResetFacilityStyles();
  void UnlockAllFacilityStyles();

  // ---- Buying.
  /// In bought groups; 1 without stages.
  PROPERTY float TotalProgress() const;
  void InitProgressBar(Ref<ConstructActivityProgressBar> progressBar) const;
  bool CheckCanBuyStyle(const std::string& groupId);
  /// Takes the price and grants the group and its stage's gift at once; what it returns only shows that. None when it
  /// cannot be bought.
  BarAnimation BuyFacilityStyle(const std::string& groupId);
  /// The price against the group, whether or not there is enough for it.
  void WriteBuyData(const std::string& groupId);
  void OnBuyFacilityStyleAllComplete(const std::string& groupId, bool isLastStage);
  /// A stage without a bonus has no panel, and is complete at once.
  void OpenBonusPanel(int stageId, const std::string& bonusSkin, Callback<void()> onComplete);
  virtual void OnBuyDecCancel() {}
  virtual void OnBuyDecLackOfCoin() {}
  /// For the scene after the last stage.
  virtual Callback<void(bool, const std::string&)> GetLastStageRewardEndCallBack() { return {}; }

 protected:
  std::unique_ptr<ActivityTokenBase> ActivityToken;  // none until the record was read

 private:
  void GrantStage(ActivityStageBase& stage);
  Ref<ActivityStageBase> CurrentStage() const;
  void TakeBackTokens();
  void OnRecycled(int tokens, const std::vector<Protocol::UserItem>& items);

  Shared<ConstructActDataBase> _data;
};
