#pragma once
#include "config/sheets/items/BonusItemInfoSheet.h"
#include "events/StartLevelComponent.h"

namespace engine {
class Image;
class RichText;
}  // namespace engine

/// What a level brings: the id of its bonus and that of its decoration. After a win also what the next one does.
class SublineConstructLevelStartComponentData : public StartLevelComponentData {
 public:
  int BonusId = -1;
  std::string GroupId;
  int NextBonusId = -1;
  std::string NextGroupId;
};

/// Hangs beside the panels before and after a level, and shows what can be won. After a win it turns to the next level.
class PCCASublineConstructLevelStartComponent : public StartLevelComponent<SublineConstructLevelStartComponentData>,
                                                public IStartLevelPendant {
 public:
  void Init() override;
  void PlayAnim(const std::string& state) override;
  void OnClose() override {}
  void OnClick() override {}
  void UiSlowUpdate() override {}
  void OnSettleAnim(Ref<Transform>) override {}

  /// The lines of a bonus.
  static RowGroup<BonusItemInfoData> GetBonusItemInfos(int bonusId);
  static std::string GetIcon(const BonusItemInfoData& line);

  Ref<RichText> TipText;
  std::string NextTipKey;
  std::string RewardTipKey;
  // The places for one, two and three pictures. What has no place is not shown.
  std::vector<Ref<Image>> RewardGroup1;
  std::vector<Ref<Image>> RewardGroup2;
  std::vector<Ref<Image>> RewardGroup3;
  float OnLevelSuccShowStartDelay = 0.5f;
  float OnLevelSuccChangeNextDelay = 0.1f;
  Ref<SceneObject> SettleFxObject;
  Ref<SceneObject> BackFxObject;

 private:
  void FillRewards(int bonusId, const std::string& groupId);
  Routine TurnToNext();
};
