/*
 * Shows ice that grows into a cell from its iced neighbours and then stays there as a drifting
 * bubble. When the growth ends, SetShowImage() reveals the picture and starts crResetPosition(),
 * which has no end of its own. Reset() therefore stops the routines as well as the timers, since
 * both could still change a reused view.
 */
#include "puzzle/view/layers/GameStateSpreadingIce.h"

#include "engine/core/time/Clock.h"
#include "engine/motion/Animator.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Image.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

using Heard = WwiseAudioManager::EventType;

void GameStateSpreadingIce::Reset(int) {
  _timers.StopAll();
  StopAllRoutines();
  GetTransform()->SetLocalScale({1, 1, 1});
  if (!image) return;
  image->Object()->SetActive(false);
  SpreadingEffect->SetActive(false);
}

void GameStateSpreadingIce::ShowSpreadingEffect(const PuzzleBlockInstance& block, Callback<void()> callback) {
  Looks::Sound(Heard::WaterJellyExtend);
  if (image) PlaySpreadingFromNeighbours(block);
  float seconds = EliminateConfiguration::Instance()->SpreadingIceDuration;
  // Reset() and the last hit cancel this timer, so that the picture doesn't appear afterwards. The
  // callback below has a timer of its own outside `_timers`, and still comes if the view exists.
  _timers.After(this, seconds, [this] {
    SetShowImage();
    Looks::SetActive(SpreadingEffect, false);
  });
  PuzzleViews::After(seconds, [view = Ref(this), callback] {
    if (view) callback();
  });
}

void GameStateSpreadingIce::PlaySpreadingFromNeighbours(const PuzzleBlockInstance& block) {
  // The index of a side is the number of quarter turns by which the animation is rotated. Without rotation, ice comes
  // from below ("single"), or from below and from the left ("corner").
  constexpr PuzzleDir sides[] = {PuzzleDir::Down, PuzzleDir::Right, PuzzleDir::Up, PuzzleDir::Left};
  auto iced = [&](int turn) { return CheckIceOnDir(block, sides[turn % 4]); };
  // 0 to 3 look for ice on two adjacent sides, 4 to 7 for ice on one side, so a corner takes
  // precedence. Ice on the right and above stops at 2: "corner", turned by 180 degrees. Ice only
  // on the left stops at 7: "single", turned by 270 degrees. Without ice, 8 gives "single" without
  // a turn.
  int way = 0;
  while (way < 8 && !(iced(way) && (way >= 4 || iced(way + 3)))) ++way;
  SpreadingEffect->SetActive(true);
  SpreadingEffect->GetTransform()->SetLocalAngles({0, 0, way % 4 * 90.f});
  SpreadingAnim->Raise(way < 4 ? "corner" : "single");
}

bool GameStateSpreadingIce::CheckIceOnDir(const PuzzleBlockInstance& block, PuzzleDir dir) {
  const PuzzleBlockInstance* other = block.GetCoordNeighbour(dir);
  return other && !other->InvalidBlock && other->IsSpreadingIceBlock();
}

void GameStateSpreadingIce::SetShowImage() {
  if (!image || !Object()->ActiveInTree()) return;
  image->Object()->SetActive(true);
  image->SetSprite(ShowImage[Random::Int(std::max<int>(ShowImage.size() - 1, 1))]);
  image->SetNativeSize();
  image->GetTransform()->SetLocalPosition(GetNewPosition());
  StartRoutine(crResetPosition());
}

Vector3 GameStateSpreadingIce::GetNewPosition() {
  // Prefers places near the edge: (10, -42) is kept because one coordinate is at least 40 from the
  // middle, while (30, 20) is drawn again. The fifth draw is kept in any case.
  Vector3 place;
  for (int draw = 0; draw < 5 && std::max(std::abs(place.x), std::abs(place.y)) < 40; ++draw)
    place = {Random::Float(-45, 45), Random::Float(-45, 45), 0};
  return place;
}

// Moves the bubble to a new position again and again. Doesn't use tweens, because each of them would allocate memory,
// even while nothing happens on the board.
Routine GameStateSpreadingIce::crResetPosition() {
  const EliminateConfiguration& look = *EliminateConfiguration::Instance();
  for (;;) {
    co_await Seconds(Random::Float(look.BubbleWaitMin, look.BubbleWaitMax));
    Vector3 from = image->GetTransform()->LocalPosition(), way = GetNewPosition() - from;
    for (float share = 0; share < 1; co_await NextFrame()) {
      share = std::min(share + Clock::Delta() / look.BubbleMoveDuration, 1.f);
      // Starts and ends slowly: a share of 0.25 covers about 0.16 of the way. The limit of 1 makes
      // the move end exactly at the new position.
      image->GetTransform()->SetLocalPosition(from + way * (share * share * (3 - 2 * share)));
    }
  }
}

void GameStateSpreadingIce::Pop(int life, Callback<void()> popFinish) {
  // Captures the position instead of the view, which may be gone when the delayed effect starts.
  PuzzleViews::After(EliminateConfiguration::Instance()->SpreadingIceFXDelay, [place = GetTransform()->Position()] {
    GamePuzzleEffect::PlayEffect("FX_WaterDrop", place, 2, 1);
  });
  Looks::Sound(Heard::WaterJellyClear);
  popFinish();
  if (life > 0) return;
  _timers.StopAll();
  OnDead();
}
