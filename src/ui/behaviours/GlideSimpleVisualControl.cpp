#include "ui/behaviours/GlideSimpleVisualControl.h"

#include "engine/motion/tweens/TweenPlayer.h"

void GlideSimpleVisualControl::Play() {
  switch (tweenMode) {
    case ETweenMode::Single:
      if (Ref<TweenPlayer> player = Object()->Get<TweenPlayer>()) player->Play();
      break;
    case ETweenMode::Spawn:
      if (Ref<TweenGroup> group = Object()->Get<TweenGroup>()) group->SetEnabled(true);
      break;
    case ETweenMode::Sequence:
      PlayInTurn();
      break;
    default:
      Log::Error("Please check the inspector!");
  }
  Log::Info("Play Glide(s) with simple visual control!");
}

void GlideSimpleVisualControl::PlayInTurn() {
  TweenPlayer* before = nullptr;
  Object()->EachComponent<TweenPlayer>([&](TweenPlayer& player) {
    if (before)
      before->Finished = {&player, &TweenPlayer::Play};
    else
      player.Play();
    before = &player;
  });
}
