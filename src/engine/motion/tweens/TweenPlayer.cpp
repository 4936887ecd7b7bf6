#include "engine/motion/tweens/TweenPlayer.h"

#include "engine/ui/Canvas.h"

namespace engine {

void TweenPlayer::Rewind() {
  _time = 0;
  _ended = false;
  Show(0);
}

void TweenPlayer::Play() { SetEnabled(true); }

void TweenPlayer::OnEnabled() {
  if (_ended || _time == 0) Rewind();
}

void TweenPlayer::OnFrame() {
  _time += Clock::Delta();
  if (_time < Delay) return;
  _ended = _time >= Delay + Length;
  Show(_ended ? 1 : (_time - Delay) / Length);
  if (!_ended) return;
  SetEnabled(false);
  Finished();
}

void TweenPlayer::Show(float share) {
  const Vector3 value = From + (To - From) * Easing.At(share * Easing.Length());
  switch (Property) {
    case TweenedProperty::Position:
      return Place()->SetLocalPosition(value);
    case TweenedProperty::Scale:
      return Place()->SetLocalScale(value);
    case TweenedProperty::Angles:
      return Place()->SetLocalAngles(value);
    case TweenedProperty::Alpha:
      return Object()->Ensure<CanvasGroup>()->SetAlpha(value.x);
  }
}

void TweenGroup::Play() {
  for (const Ref<TweenPlayer>& player : Object()->AllBelow<TweenPlayer>())
    if (player->Group == Group) player->Play();
}

}  // namespace engine
