#include "engine/motion/tweens/TweenPlayer.h"

#include "engine/ui/Canvas.h"

namespace engine {

void TweenPlayer::Rewind() {
  _time = 0;
  _ended = false;
  ApplyProgress(0);
}

void TweenPlayer::Play() { SetEnabled(true); }

void TweenPlayer::OnEnabled() {
  if (_ended || _time == 0) Rewind();
}

void TweenPlayer::OnFrame() {
  _time += Clock::Delta();
  if (_time < Delay) return;
  _ended = _time >= Delay + Length;
  ApplyProgress(_ended ? 1 : (_time - Delay) / Length);
  if (!_ended) return;
  SetEnabled(false);
  Finished();
}

void TweenPlayer::ApplyProgress(float share) {
  const Vector3 value = From + (To - From) * Easing.At(share * Easing.Length());
  switch (Property) {
    case TweenedProperty::Position:
      return GetTransform()->SetLocalPosition(value);
    case TweenedProperty::Scale:
      return GetTransform()->SetLocalScale(value);
    case TweenedProperty::Angles:
      return GetTransform()->SetLocalAngles(value);
    case TweenedProperty::Alpha:
      return Object()->GetOrAdd<CanvasGroup>()->SetAlpha(value.x);
  }
}

void TweenGroup::Play() {
  for (const Ref<TweenPlayer>& player : Object()->FindAllInTree<TweenPlayer>())
    if (player->Group == Group) player->Play();
}

}  // namespace engine
