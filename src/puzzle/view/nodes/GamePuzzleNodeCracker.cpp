#include "puzzle/view/nodes/GamePuzzleNodeCracker.h"

#include "engine/files/text/Text.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/view/PuzzleViews.h"

namespace {
constexpr float EffectTime = 5;
}

void GamePuzzleNodeCracker::Reset() {
  _timers.StopAll();
  GamePuzzleHPNode::Reset();
  _initialHitPoint = HitPoint();
  InitLights();
  EliminateConfiguration::Instance()->GetEliminateProperty(Format("Cracker{0}", _initialHitPoint), _stepDelayc,
                                                           _delayBeforePopc, _delayBeforeUnlockc);
  _crackerLines.clear();
}

void GamePuzzleNodeCracker::AddCrackerLine(Ref<SceneObject> CL) {
  _crackerLines.push_back({CL, CL->ActivationCount()});
}

void GamePuzzleNodeCracker::Unload() {
  for (const Line& line : std::exchange(_crackerLines, {}))
    if (line.object && line.object->Active() && line.object->ActivationCount() == line.activation)
      PuzzleViews::Despawn(line.object);
  GamePuzzleHPNode::Unload();
}

void GamePuzzleNodeCracker::InitLights() {
  _fakeHitPoint = std::clamp(Bulbs + 1 - HitPoint(), 1, Bulbs);
  Looks::Play(Anim, Format("idle{0}", _fakeHitPoint), true);
}

void GamePuzzleNodeCracker::LightBulb(bool playEffect) {
  if (playEffect) Looks::Effect(GetPoppingEffName(), *this, EffectTime);
  int lit = std::clamp(Bulbs + 1 - HitPoint(), 1, Bulbs + 1);
  if (std::exchange(_fakeHitPoint, lit) == lit) return;
  if (lit > Bulbs) return Looks::Play(Anim, "over");
  Looks::PlayThenIdle(Anim, Format("change{0}_{1}", lit - 1, lit), Format("idle{0}", lit));
}

void GamePuzzleNodeCracker::DoHurt(PuzzlePoppingMethod&) { OnHPDown(); }

void GamePuzzleNodeCracker::OnHPDown() {
  if (HitPoint() <= 0) return;
  LightBulb(true);
  if (HitPoint() < std::ssize(PopSounds)) Looks::Sound(PopSounds[HitPoint()]);
}

void GamePuzzleNodeCracker::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  if (!NodeInstance) return;
  LightBulb(false);
  if (popMethod.PoppingType == EliminateType::SelfPop) return PlayPopEffect(popMethod, std::move(finishCallback));
  _timers.After(this, _delayBeforePopc,
                [this, &popMethod, finishCallback] { PlayPopEffect(popMethod, finishCallback); });
}

void GamePuzzleNodeCracker::PlayPopEffect(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  const std::vector<float>& delays = EliminateConfiguration::Instance()->EFFCrackerDisappearDelay;
  float lingers = _initialHitPoint >= 1 && _initialHitPoint <= std::ssize(delays) ? delays[_initialHitPoint - 1] : 0;
  _timers.After(this, _delayBeforeUnlockc, {this, &GamePuzzleNodeCracker::PlayFinalPopEffect});
  _timers.After(this, _delayBeforeUnlockc + lingers,
                [this, &popMethod, finishCallback] { GamePuzzleHPNode::DoPop(popMethod, finishCallback); });
}

void GamePuzzleNodeCracker::PlayFinalPopEffect() { Looks::Effect(POP_NAME, *this, EffectTime); }

void GamePuzzleNodeCracker::DoInfluenceAni(const InfluenceParam& influPara) {
  if (influPara.InfluType != InfluenceType::Wind) GamePuzzleHPNode::DoInfluenceAni(influPara);
}
