#pragma once
#include "events/tower/IPocketBuildingScene.h"

namespace engine {
class Animator;
class RichText;
}  // namespace engine

/// Names the part of the tower that the player has come to. The animation's end shows no title.
class PocketGroupTitleShower : public Component, public IPocketMoveWithScrollService {
 public:
  void Init() override;
  void DeInit() override;
  void OnScroll(int firstIndex, float firstOffset, float elementSize) override;
  /// Hidden, it still follows.
  void ShowTitle(bool isShow);

  Ref<Animator> TitleAnimator;
  Ref<RichText> TitleTmp;

 protected:
  void OnDestroyed() override { DeInit(); }

 private:
  void PlayFrom(float share);

  std::optional<int> _curTitleGroupIndex;
  bool _canShow = true;
};
