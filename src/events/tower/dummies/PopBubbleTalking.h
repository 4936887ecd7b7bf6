#pragma once
#include "engine/motion/tweens/Tween.h"

class DummyBase;
namespace engine {
class CanvasGroup;
class RichText;
}  // namespace engine

/// The one bubble of the tower. It shows a resident's lines one after another, and goes over to the next resident when
/// it has faded.
class PopBubbleTalking : public Component {
 public:
  void SetNextOne(Ref<DummyBase> dummy);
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
