// Effects of rockets, bombs, planes and the super gun.
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "engine/draw/particles/ParticleSystem.h"
#include "engine/files/text/Text.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Image.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/effects/GamePuzzleLineFX.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

namespace {

constexpr float BlastTime = 3;

const char* LineAreaGlow(PuzzleDir swap) {
  return swap == PuzzleDir::Down || swap == PuzzleDir::Up ? GamePuzzleEffect::EFFECT_LINE_AREA_LIGHT_V
                                                          : GamePuzzleEffect::EFFECT_LINE_AREA_LIGHT_H;
}

/// Returns the direction of the swap that created this merged piece.
PuzzleDir SwapDirectionOf(const PuzzleNodeInstance& item) {
  for (const PuzzleNodeInstance* source : item.SourceNodes)
    if (item.StayingBlock && source->StayingBlock && source->StayingBlock != item.StayingBlock)
      return PuzzleDirUtility::GetDir(source->StayingBlock, item.StayingBlock);
  return PuzzleDir::None;
}

}  // namespace

Ref<GamePuzzleLineFX> GamePuzzleEffect::PlayLineEffect(Ref<Transform> transform, FastVector2Int dir,
                                                       FastVector2Int blockOffset, bool isNormalItem, float extraDelay,
                                                       bool isSupperHammer) {
  if (!transform) return {};
  const char* name = isSupperHammer ? EFFECT_SUPERHAMMER_LINE
                     : isNormalItem ? EFFECT_LINE_ANIMATION
                                    : EFFECT_LINE_MERGE_ANIMATION;
  Vector3 offset = GetBlockWorldSize(transform->Object()->Parent()->GetTransform(), blockOffset.x, blockOffset.y);
  Quaternion turn = RotationTowards(Vector3(-dir.x, -dir.y, 0));  // the picture of the missile points left
  Ref<SceneObject> effect = PlayEffect(name, transform->Position() + offset, turn,
                                       EliminateConfiguration::Instance()->LineDestroyDelay + extraDelay);
  Ref<GamePuzzleLineFX> missile = effect ? effect->Get<GamePuzzleLineFX>() : nullptr;
  if (missile) missile->SetDirection(dir.x == 0);
  return missile;
}

void GamePuzzleEffect::PlayLineHitEffect(Ref<GamePuzzleBlock> gameNode) {
  PlayEffect(EFFECT_LINE_HIT, gameNode->GetTransform()->Position(), BlastTime);
}

void GamePuzzleEffect::PlayLineLightEffect(Ref<GamePuzzleNode> gameNode) {
  const PuzzleNodeInstance& node = *gameNode->NodeInstance;
  Vector3 place = gameNode->GetTransform()->Position();
  if (node.Type == NodeType::Merged_HV3) {
    PuzzleDir swap = SwapDirectionOf(node);
    float turn = swap == PuzzleDir::Left || swap == PuzzleDir::Up ? 180 : 0;
    PlayEffect(LineAreaGlow(swap), place, Quaternion::FromAngles({0, 0, turn}), BlastTime);
  } else {
    PlayEffect(node.Type == NodeType::Merged_HV1 ? EFFECT_LINE_LINE_LIGHT : EFFECT_LINE_LIGHT, place, BlastTime);
  }
}

void GamePuzzleEffect::PlayLineBomEffect(PuzzleBlockInstance& srcBlock, PuzzleBlockInstance& dstBlock) {
  PlayEffect(LineAreaGlow(PuzzleDirUtility::GetDir(&srcBlock, &dstBlock)),
             dstBlock.SceneBlock->GetTransform()->Position(), BlastTime);
}

void GamePuzzleEffect::PlayLineBomEffect(Ref<Transform> bomTrans) {
  PlayEffect(EFFECT_LINE_AREA_BOM, bomTrans->Position(), BlastTime);
}

void GamePuzzleEffect::PlayAreaEffect(Ref<Transform> transform) {
  PlayEffect(EFFECT_NODE_AREA, transform->Position(), BlastTime);
}

void GamePuzzleEffect::PlayMergedAreaEffect(PuzzleNodeInstance& node) {
  PlayEffect(EFFECT_AREA_AREA, node.SceneNode->GetTransform()->Position(), BlastTime);
}

// ---- Planes.

Ref<SceneObject> GamePuzzleEffect::PlayFlightStartEffect(Ref<Transform> itemFlightTrans, Ref<Transform>,
                                                         PuzzleNodeInstance& node) {
  Vector3 place = itemFlightTrans->Position();
  if (node.Type == NodeType::Merged_Cross_Cross) return PlayEffect(EFFECT_CROSS_CROSS_START, place, BlastTime);
  for (PuzzleDir dir : StraightDirs) {
    PuzzleBlockInstance* beside = node.StayingBlock ? node.StayingBlock->GetCoordNeighbour(dir) : nullptr;
    if (beside && !beside->InvalidBlock)
      PlayEffect(EFFECT_CROSS_START + ("_" + ToLower(ToText(dir))), place, BlastTime);
  }
  return PlayEffect(EFFECT_CROSS_START, place, BlastTime);
}

void GamePuzzleEffect::PlayFlightLaunchScaleEffect(Ref<Image> imageForAnim, float angle) {
  const EliminateConfiguration& look = *EliminateConfiguration::Instance();
  Ref<SceneObject> picture = imageForAnim->Object();
  imageForAnim->SetEnabled(true);
  picture->GetTransform()->SetLocalAngles({0, 0, angle});
  Sequence()
      .Append(tweens::ScaleTo(picture, look.PlanePoppingScale, look.PlanePoppingScaleDuration))
      .Append(tweens::ScaleTo(picture, 1.f, look.PlanePoppingScaleBackDuration).Eased(EaseKind::SineIn));
}

Ref<SceneObject> GamePuzzleEffect::PlayFlightTrailEffect(Ref<Transform> itemFlightTrans) {
  return PlayEffect(EFFECT_CROSS_TRAIL, itemFlightTrans->Object(), itemFlightTrans->Position(), 0);
}

Ref<SceneObject> GamePuzzleEffect::PlayFlightHitTargetEffect(Ref<Transform> itemFlightTrans) {
  // The cast to Vector2 drops the z offset that the plane has during its flight.
  return PlayEffect(EFFECT_CROSS_HIT_TARGET, Vector2(itemFlightTrans->Position()), 1.5f);
}

// ---- The super gun.

void GamePuzzleEffect::PlaySuperGunAreaEffect(Ref<Transform> transform) {
  PlayEffect(EFFECT_SUPER_GUN_BOMB, transform->Position(), BlastTime);
}

Ref<SceneObject> GamePuzzleEffect::PlaySuperGunShootEffect(Ref<Transform> itemGunTrans, PuzzleDir dir) {
  return PlayEffect(EFFECT_SUPER_GUN_WATER_SHOT + ("_" + ToText(dir)), itemGunTrans->Position(), 0);
}

Ref<SceneObject> GamePuzzleEffect::PlaySuperGunBubbleEffect(Ref<Transform> start, Ref<Transform> end, float duration) {
  Ref<SceneObject> bubble = PlayEffect(EFFECT_SUPER_GUN_BUBBLE, start->Position(), 0);
  if (!bubble) return {};
  if (Ref<ParticleSystem> system = bubble->FindInTree<ParticleSystem>()) system->main.lifetime = duration;
  tweens::MoveTo(bubble, end->Position(), duration).Eased(EaseKind::QuadOut).Replacing();
  return bubble;
}

Ref<SceneObject> GamePuzzleEffect::PlaySuperGunSmokeEffect(Ref<Transform> itemGunTrans) {
  return PlayEffect(EFFECT_SUPER_GUN_SMOKE, itemGunTrans->Position(), 0);
}
