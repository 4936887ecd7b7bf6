#pragma once
#include "config/sheets/items/BonusItemInfoSheet.h"
#include "events/StartLevelComponent.h"

namespace engine {
class Image;
class RichText;
}  // namespace engine

/// The rewards of a level: a bonus (0 or -1 for none) and a decoration (empty for none). After a win, the Next… fields
/// describe the next level.
class SublineConstructLevelStartComponentData : public StartLevelComponentData {
 public:
  int BonusId = -1;
  std::string GroupId;
  int NextBonusId = -1;
  std::string NextGroupId;
};

/// Shows the rewards of a level on the panels before and after it. After a win it changes to the rewards of the next
/// level.
class PCCASublineConstructLevelStartComponent : public StartLevelComponent<SublineConstructLevelStartComponentData>,
                                                public IStartLevelPendant {
 public:
  void Init() override;
  void PlayAnim(const std::string& state) override;
  void OnClose() override {}
  void OnClick() override {}
  void UiSlowUpdate() override {}
  void OnSettleAnim(Ref<Transform>) override {}

  /// Returns the items of a bonus, or null if there is no such bonus.
  static RowGroup<BonusItemInfoData> GetBonusItemInfos(int bonusId);
  static std::string GetIcon(const BonusItemInfoData& line);

  Ref<RichText> TipText;
  std::string NextTipKey;
  std::string RewardTipKey;
  // Image slots for one, two and three rewards. Rewards without a slot aren't shown.
  std::vector<Ref<Image>> RewardGroup1;
  std::vector<Ref<Image>> RewardGroup2;
  std::vector<Ref<Image>> RewardGroup3;
  float OnLevelSuccShowStartDelay = 0.5f;
  float OnLevelSuccChangeNextDelay = 0.1f;
  Ref<SceneObject> SettleFxObject;
  Ref<SceneObject> BackFxObject;

 private:
  void FillRewards(int bonusId, const std::string& groupId);
  Routine ShowNextReward();
};
