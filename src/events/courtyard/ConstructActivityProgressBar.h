#pragma once
#include "services/audio/WwiseAudioManager.h"

class ConstructActivityProgressBarGiftNode;
namespace engine {
class Slider;
}

/// How much of the home is decked, with a gift box for each stage.
class ConstructActivityProgressBar : public Component {
 public:
  /// The bonus ids are those of the stages, in their order; positions go from 0 to 1.
  void Init(int openedGiftCount, const std::vector<int>& giftBonusIds, float startPosition,
            Callback<bool(int)> isSpecialItem = {});
  void SetGiftPeekNodes(const std::vector<int>& giftBonusIds, int openedGiftCount, Callback<bool(int)> isSpecialItem);
  /// While it moves nobody can press anything. The callback comes in any case, but for the end of the bar.
  void SetProgress(float position, bool immediately, Callback<void()> onComplete = {});
  void MoveProcess(float position, Callback<void()> onComplete);
  /// Then opens that gift, if there is one.
  void MoveProcess(float position, int giftIndex, Callback<void()> onComplete);

  Ref<Slider> Progressbar;
  std::vector<Ref<ConstructActivityProgressBarGiftNode>> GiftNode;
  WwiseAudioManager::EventType MoveProgressBarEvent = {};
  float SmoothTime = 0.3f;

 protected:
  void OnDestroyed() override;

 private:
  void Unlock();

  float _targetProgress = 0;
  std::optional<std::string> _heldLock;
};
