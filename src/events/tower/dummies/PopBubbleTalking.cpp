#include "events/tower/dummies/PopBubbleTalking.h"

#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TextGraphic.h"
#include "events/tower/dummies/DummyBase.h"
#include "ui/panels/PanelPart.h"

namespace {

constexpr float FadeSeconds = 0.2f;
constexpr float StaySeconds = 0.5f;

}  // namespace

void PopBubbleTalking::OnWake() { CanvasGroupNode->SetAlpha(0); }

/// Follows the resident, who moves when the player drags the tower slowly.
void PopBubbleTalking::OnLateFrame() {
  if (_curDummy) MoveTransformTo(_curDummy);
}

void PopBubbleTalking::SetNextOne(Ref<DummyBase> dummy) {
  _nextDummy = dummy;
  if (!_curDummy) NextOne();
}

void PopBubbleTalking::NextOne() {
  _curDummy = std::exchange(_nextDummy, nullptr);
  if (!_curDummy) return;
  MoveTransformTo(_curDummy);
  StartPopBubble();
}

void PopBubbleTalking::StartPopBubble() {
  if (!_curDummy) return;
  const auto line = _curDummy->BubbleGetNextTalking();
  if (!line) {
    _curDummy = nullptr;
    return;
  }
  PanelPart::ShowText(BubbleText, *line);
  _tweener.Stop();
  Sequence showing;
  showing.Append(tweens::FadeTo(CanvasGroupNode, 1, FadeSeconds))
      .Pause(StaySeconds)
      .Append(tweens::FadeTo(CanvasGroupNode, 0, FadeSeconds))
      .WhenComplete({this, &PopBubbleTalking::StartPopBubble});
  _tweener = showing;
}

/// Called when a resident stops talking. Only one resident talks at a time, so `_nextDummy` can only be this resident,
/// and is cleared.
void PopBubbleTalking::OnOneQuit() {
  _nextDummy = nullptr;
  StopPopBubble();
}

void PopBubbleTalking::StopPopBubble() {
  _tweener.Stop();
  _tweener = tweens::FadeTo(CanvasGroupNode, 0, FadeSeconds).WhenComplete({this, &PopBubbleTalking::NextOne});
}

void PopBubbleTalking::MoveTransformTo(Ref<DummyBase> dummy) {
  Object()->Get<Rectangle>()->SetAnchoredPosition(dummy->Object()->Get<Rectangle>()->AnchoredPosition());
}
