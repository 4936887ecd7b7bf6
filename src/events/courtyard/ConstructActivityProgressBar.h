#pragma once
#include "services/audio/WwiseAudioManager.h"

class ConstructActivityProgressBarGiftNode;
namespace engine {
class Slider;
}

/// Shows how many decorations the player has bought, with a gift box for each stage.
class ConstructActivityProgressBar : public Component {
 public:
  /// `giftBonusIds`: the bonus of each stage, in order. All positions in this class are from 0 to 1.
  void Init(int openedGiftCount, const std::vector<int>& giftBonusIds, float startPosition,
            Callback<bool(int)> isSpecialItem = {});
  void SetGiftPeekNodes(const std::vector<int>& giftBonusIds, int openedGiftCount, Callback<bool(int)> isSpecialItem);
  /// Blocks the UI while the bar moves. `onComplete` is called at the end, but not if the bar is destroyed before.
  void SetProgress(float position, bool immediately, Callback<void()> onComplete = {});
  void MoveProcess(float position, Callback<void()> onComplete);
  /// Moves the bar, then opens the gift box with this index, if it exists.
  void MoveProcess(float position, int giftIndex, Callback<void()> onComplete);

  Ref<Slider> Progressbar;
  std::vector<Ref<ConstructActivityProgressBarGiftNode>> GiftNode;
  WwiseAudioManager::EventType MoveProgressBarEvent = {};
  float SmoothTime = 0.3f;

 protected:
  void OnDestroyed() override;

 private:
  void ReleaseUiLock();

  float _targetProgress = 0;
  std::optional<std::string> _heldLock;
};
