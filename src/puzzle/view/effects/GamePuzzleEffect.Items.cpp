// Rockets, bombs, planes and the gun.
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
  return swap == PuzzleDir::Down || swap == PuzzleDir::Up ? "FX_BomLine_jiaohuan_sx" : "FX_BomLine_jiaohuan_zy";
}

/// The way of the swap that has made it.
PuzzleDir SwapOf(const PuzzleNodeInstance& item) {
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
  const char* name = isSupperHammer ? "FX_SuperHammer_trail" : isNormalItem ? "FX_Line_daodan" : "FX_LineMerge_daodan";
  Vector3 offset = GetBlockWorldSize(transform->Object()->Parent()->Place(), blockOffset.x, blockOffset.y);
  Quaternion turn = Towards(Vector3(-dir.x, -dir.y, 0));  // missiles are drawn flying left
  Ref<SceneObject> effect = PlayEffect(name, transform->Position() + offset, turn,
                                       EliminateConfiguration::Instance()->LineDestroyDelay + extraDelay);
  Ref<GamePuzzleLineFX> missile = effect ? effect->Get<GamePuzzleLineFX>() : nullptr;
  if (missile) missile->SetDirection(dir.x == 0);
  return missile;
}

void GamePuzzleEffect::PlayLineHitEffect(Ref<GamePuzzleBlock> gameNode) {
  PlayEffect("FX_Line_daodan_hit", gameNode->Place()->Position(), BlastTime);
}

void GamePuzzleEffect::PlayLineLightEffect(Ref<GamePuzzleNode> gameNode) {
  const PuzzleNodeInstance& node = *gameNode->NodeInstance;
  Vector3 place = gameNode->Place()->Position();
  if (node.Type == NodeType::Merged_HV3) {
    PuzzleDir swap = SwapOf(node);
    float turn = swap == PuzzleDir::Left || swap == PuzzleDir::Up ? 180 : 0;
    PlayEffect(LineAreaGlow(swap), place, Quaternion::FromAngles({0, 0, turn}), BlastTime);
  } else {
    PlayEffect(node.Type == NodeType::Merged_HV1 ? "FX_LineLine_guang" : "FX_LinePop_guang", place, BlastTime);
  }
}

void GamePuzzleEffect::PlayLineBomEffect(PuzzleBlockInstance& srcBlock, PuzzleBlockInstance& dstBlock) {
  PlayEffect(LineAreaGlow(PuzzleDirUtility::GetDir(&srcBlock, &dstBlock)), dstBlock.SceneBlock->Place()->Position(),
             BlastTime);
}

void GamePuzzleEffect::PlayLineBomEffect(Ref<Transform> bomTrans) {
  PlayEffect("FX_BomLine_guangxiao", bomTrans->Position(), BlastTime);
}

void GamePuzzleEffect::PlayAreaEffect(Ref<Transform> transform) {
  PlayEffect("FX_Area_Pop", transform->Position(), BlastTime);
}

void GamePuzzleEffect::PlayMergedAreaEffect(PuzzleNodeInstance& node) {
  PlayEffect("FX_AreaArea_Pop", node.SceneNode->Place()->Position(), BlastTime);
}

// ---- Planes.

Ref<SceneObject> GamePuzzleEffect::PlayFlightStartEffect(Ref<Transform> itemFlightTrans, PuzzleNodeInstance& node) {
  Vector3 place = itemFlightTrans->Position();
  if (node.Type == NodeType::Merged_Cross_Cross) return PlayEffect("FX_PlaneLaunch_zuhe", place, BlastTime);
  for (PuzzleDir dir : StraightDirs) {
    PuzzleBlockInstance* beside = node.StayingBlock ? node.StayingBlock->GetCoordNeighbour(dir) : nullptr;
    if (beside && !beside->InvalidBlock) PlayEffect("FX_PlaneLaunch_" + ToLower(ToText(dir)), place, BlastTime);
  }
  return PlayEffect("FX_PlaneLaunch", place, BlastTime);
}

void GamePuzzleEffect::PlayFlightLaunchScaleEffect(Ref<Image> imageForAnim, float angle) {
  const EliminateConfiguration& look = *EliminateConfiguration::Instance();
  Ref<SceneObject> picture = imageForAnim->Object();
  imageForAnim->SetEnabled(true);
  picture->Place()->SetLocalAngles({0, 0, angle});
  Sequence()
      .Append(tweens::ScaleTo(picture, look.PlanePoppingScale, look.PlanePoppingScaleDuration))
      .Append(tweens::ScaleTo(picture, 1.f, look.PlanePoppingScaleBackDuration).Eased(EaseKind::SineIn));
}

Ref<SceneObject> GamePuzzleEffect::PlayFlightTrailEffect(Ref<Transform> itemFlightTrans) {
  return PlayEffect("FX_Planeweuowei", itemFlightTrans->Object(), itemFlightTrans->Position(), 0);
}

Ref<SceneObject> GamePuzzleEffect::PlayFlightHitTargetEffect(Ref<Transform> itemFlightTrans) {
  return PlayEffect("FX_PlaneHit", Vector2(itemFlightTrans->Position()), 1.5f);  // without the depth of its flight
}

// ---- The gun.

void GamePuzzleEffect::PlaySuperGunAreaEffect(Ref<Transform> transform) {
  PlayEffect("FX_SuperGunBomb", transform->Position(), BlastTime);
}

Ref<SceneObject> GamePuzzleEffect::PlaySuperGunShootEffect(Ref<Transform> itemGunTrans, PuzzleDir dir) {
  return PlayEffect("FX_SuperGunWaterShot_" + ToText(dir), itemGunTrans->Position(), 0);
}

Ref<SceneObject> GamePuzzleEffect::PlaySuperGunBubbleEffect(Ref<Transform> start, Ref<Transform> end, float duration) {
  Ref<SceneObject> bubble = PlayEffect("FX_SuperGunBubble", start->Position(), 0);
  if (!bubble) return {};
  if (Ref<ParticleSystem> system = bubble->GetBelow<ParticleSystem>()) system->main.lifetime = duration;
  tweens::MoveTo(bubble, end->Position(), duration).Eased(EaseKind::QuadOut).Replacing();
  return bubble;
}

Ref<SceneObject> GamePuzzleEffect::PlaySuperGunSmokeEffect(Ref<Transform> itemGunTrans) {
  return PlayEffect("FX_SuperGunSmoke", itemGunTrans->Position(), 0);
}
