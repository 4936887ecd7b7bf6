#pragma once
#include "engine/motion/tweens/Tween.h"

class DummyBase;
namespace engine {
class CanvasGroup;
class RichText;
}  // namespace engine

/// The tower's only speech bubble. Shows a resident's sentences one after another. When another resident starts to
/// talk, the bubble fades out before it moves to them.
class PopBubbleTalking : public Component {
 public:
  void SetNextOne(Ref<DummyBase> dummy);
  /// Moves the bubble to the resident from SetNextOne(), and shows their sentences.
  void NextOne();
  void OnOneQuit();
  void StartPopBubble();
  void StopPopBubble();
  void MoveTransformTo(Ref<DummyBase> dummy);

  Ref<RichText> BubbleText;
  Ref<CanvasGroup> CanvasGroupNode;

 protected:
  void OnWake() override;
  void OnLateFrame() override;

 private:
  Ref<DummyBase> _curDummy;
  Ref<DummyBase> _nextDummy;
  Tween _tweener;
};
