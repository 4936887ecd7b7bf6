/*
 * Puts a super gun on a cell, turns it and lets it shoot. MoveTo() must come before Shoot(),
 * because the clip that Shoot() starts calls PlayWaterShotEffect(), which uses the direction
 * stored by MoveTo().
 */
#include "puzzle/view/items/GameSuperGun.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/effects/EffectLifetimes.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

namespace {
constexpr float ShotTime = 0.25f;
}

Ref<GameSuperGun> GameSuperGun::CreateSuperGun(Vector3 startPosition) {
  Ref<GameSuperGun> gun = PuzzleViews::SpawnAs<GameSuperGun>(SUPER_GUN_NAME);
  GamePuzzleEffect::MoveToShadowLayer(gun->Object());
  // A gun from the pool may still be mirrored or turned by its last MoveTo().
  gun->GetTransform()->SetLocalScale({1, 1, 1});
  gun->GetTransform()->SetLocalRotation({});
  gun->GetTransform()->SetPosition(startPosition);
  return gun;
}

void GameSuperGun::Show() {
  if (gunImage) gunImage->SetEnabled(true);
}

void GameSuperGun::Hide() {
  if (gunImage) gunImage->SetEnabled(false);
}

void GameSuperGun::MoveTo(const PuzzleBlockInstance& target, PuzzleDir dir, Callback<void()> onComplete) {
  GetTransform()->SetPosition(target.SceneBlock->GetTransform()->Position());
  direction = dir;
  // The angle follows from the value of `dir`: down (0) gives 90 degrees, left (1) gives 0 and up
  // (2) gives -90. Right (3) would give -180 and turn the picture upside down, so it is mirrored
  // instead.
  if (Vector3 scale = GetTransform()->LocalScale(); dir == PuzzleDir::Right)
    GetTransform()->SetLocalScale({-scale.x, scale.y, scale.z});
  else
    GetTransform()->SetLocalAngles({0, 0, 90.f - 90 * static_cast<int>(dir)});
  onComplete();
}

void GameSuperGun::Shoot() {
  if (shootAnimator) shootAnimator->PlayState("Shoot");
}

void GameSuperGun::PlayWaterShotEffect() {
  EffectLifetimes::DespawnAfter(GamePuzzleEffect::PlaySuperGunShootEffect(GetTransform(), direction), ShotTime);
}
