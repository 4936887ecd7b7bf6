#pragma once
#include "events/tower/IPocketBuildingScene.h"

namespace engine {
class Animator;
class RichText;
}  // namespace engine

/// Shows the name of the current group of floors. At the end of its animation the title is invisible.
class PocketGroupTitleShower : public Component, public IPocketMoveWithScrollService {
 public:
  void Init() override;
  void DeInit() override;
  void OnScroll(int firstIndex, float firstOffset, float elementSize) override;
  /// Shows or hides the title. The text of a hidden title still changes when the player scrolls.
  void ShowTitle(bool isShow);

  Ref<Animator> TitleAnimator;
  Ref<RichText> TitleTmp;

 protected:
  void OnDestroyed() override { DeInit(); }

 private:
  void PlayTitleFrom(float share);

  std::optional<int> _curTitleGroupIndex;
  bool _canShow = true;
};
