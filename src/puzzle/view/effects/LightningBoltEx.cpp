/*
 * Stretches and turns the picture of a ray so that it spans the way to a target, and derives
 * growth, flicker and dimming from the time since SetTarget().
 */
#include "puzzle/view/effects/LightningBoltEx.h"

#include "engine/ui/Canvas.h"
#include "framework/timers/PuzzleTimer.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/view/board/GamePuzzleBoard.h"

namespace {
constexpr float Dimmed = 0.55f;
constexpr float FlickersASecond = 18;
}  // namespace

void LightningBoltEx::SetTarget(Ref<Transform> target, Ref<Transform> start) {
  Vector2 way = Object()->Parent()->GetTransform()->DirectionToLocal(target->Position() - start->Position());
  float cells = way.Length() / GamePuzzleBoard::CellSize;
  _currentTime = 0;
  _totalTime = cells / EliminateConfiguration::Instance()->ItemAllEffectProperty.RaySpeed;
  GetTransform()->SetPosition(start->Position());
  GetTransform()->SetLocalAngles({0, 0, SignedAngle({0, 1}, way)});
  // The picture is `Length` high, so a way of 896 units needs a scale of 2.
  GetTransform()->SetLocalScale({1, way.Length() / Length, 1});
  Show();
}

// Without a flight time, as before SetTarget() or when start and target coincide, the ray counts
// as finished.
float LightningBoltEx::GetProgress() const { return _totalTime > 0 ? _currentTime / _totalTime : 2; }

void LightningBoltEx::OnFrame() {
  _currentTime += PuzzleTimer::deltaTime();
  Show();
}

void LightningBoltEx::Show() {
  if (!_beam) return;
  // Mirrors the picture in every other flicker step. Example: at 0.06 s, 0.06 * 18 = 1.08 becomes
  // 1, which is odd, so the ray is mirrored.
  float progress = GetProgress(), mirrored = ToInt(_currentTime * FlickersASecond) % 2 ? -1 : 1;
  _beam->GetTransform()->SetLocalScale({mirrored, std::min(progress, 1.f), 1});
  _beam->SetAlpha(Lerp(1, Dimmed, progress - 1));
}
