#include "puzzle/view/nodes/GamePuzzleHPNode.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

namespace {
constexpr float EffectTime = 5;
}

int GamePuzzleHPNode::HitPoint() const { return NodeInstance ? NodeInstance->HitPoint() : 0; }

void GamePuzzleHPNode::Reset() {
  GamePuzzleNode::Reset();
  SetHPScene();
}

void GamePuzzleHPNode::SetHPScene() {
  if (Asset<Sprite> look = GetCurrentHPTexture(); look && ImageForAni) ImageForAni->SetSprite(look);
}

Asset<Sprite> GamePuzzleHPNode::GetCurrentHPTexture() const { return Looks::ForLife(HPTextures, HitPoint(), *this); }

std::string GamePuzzleHPNode::GetPoppingEffName() const {
  return Looks::NameFor(PopEffectName, std::max(HitPoint(), 0) + 1);
}

void GamePuzzleHPNode::DoHurt(PuzzlePoppingMethod&) {
  Looks::Sound(HurtEvent);
  OnHPDown();
}

void GamePuzzleHPNode::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  Looks::Sound(PopEvent);
  OnHPDown();
  GamePuzzleNode::DoPop(popMethod, std::move(finishCallback));
}

void GamePuzzleHPNode::OnHPDown() {
  SetHPScene();
  GamePuzzleEffect::PlayHPDownEffcet(this, GetPoppingEffName(), EffectTime);
}

void GamePuzzleHPNode::DoInfluenceAni(const InfluenceParam& influPara) {
  if (influPara.InfluType == InfluenceType::Wind) {
    Looks::Sound(WindEvent);
    GamePuzzleNode::DoInfluenceAni(influPara);
  } else if (influPara.InfluType == InfluenceType::Click) {
    Looks::Sound(ClickEvent);
    if (std::string effect = Looks::NameFor(ClickEffectName, HitPoint()); !effect.empty())
      GamePuzzleEffect::PlayEffect(effect, GetTransform()->Position(), EffectTime, 1);
    if (ClickAni) ClickAni->Play();
  }
}
