#include "puzzle/view/nodes/Blockers.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "puzzle/view/Looks.h"

using Heard = WwiseAudioManager::EventType;

namespace {
constexpr float EffectTime = 5;
}

void GamePuzzleNodeBlocker::Reset() {
  _timers.StopAll();
  _pauseIdle = false;
  IsSpineNode = true;
  GamePuzzleNodeHPSpine::Reset();
  Looks::Play(_skeletonAni, IdleName(), true);
}

std::string GamePuzzleNodeBlocker::IdleName() const {
  if (_pauseIdle || HitPoint() < 1 || IdleAniName.empty()) return {};
  return Looks::NameFor(IdleAniName, std::min<int>(HitPoint(), IdleAniName.size()));
}

void GamePuzzleNodeBlocker::OnHPDown() {
  GamePuzzleNodeHPSpine::OnHPDown();
  Looks::PlayThenIdle(_skeletonAni, Looks::NameFor(PopAniName, HitPoint()), IdleName());
}

void GamePuzzleNodeBlocker::DoInfluenceAni(const InfluenceParam& influPara) {
  if (influPara.InfluType != InfluenceType::Click && influPara.InfluType != InfluenceType::Wind) return;
  Looks::Sound(ClickEvent);
  Looks::PlayThenIdle(_skeletonAni, Looks::NameFor(ClickAniName, HitPoint()), IdleName());
}

void GamePuzzleNodeBlocker::PauseNodeIdleEffect(bool withScale) {
  Looks::Play(_skeletonAni, IdleName());
  _pauseIdle = true;
  GamePuzzleNodeHPSpine::PauseNodeIdleEffect(withScale);
}

void GamePuzzleNodeBlocker::PlayNodeIdleEffect(bool withScale) {
  _pauseIdle = false;
  Looks::Play(_skeletonAni, IdleName(), true);
  GamePuzzleNodeHPSpine::PlayNodeIdleEffect(withScale);
}

// ---- The cake.

void GamePuzzleNodeCake::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  Looks::Play(_skeletonAni, "free");
  GamePuzzleNodeBlocker::DoPop(popMethod, std::move(finishCallback));
}

// ---- The nut.

void GamePuzzleNodeNut::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  OnHPDown();  // DoPop() calls this, too: the last hit throws off twice as much shell
  GamePuzzleNodeBlocker::DoPop(popMethod, std::move(finishCallback));
}

// ---- The rock.

void GamePuzzleNodeDogRock::DoHurt(PuzzlePoppingMethod& popMethod) {
  GamePuzzleNodeBlocker::DoHurt(popMethod);
  Looks::Sound(Heard::RockDog);
}

void GamePuzzleNodeDogRock::DoPop(PuzzlePoppingMethod&, Callback<void()> finishCallback) {
  Looks::Play(_skeletonAni, "idle4");
  Looks::Effect(GetPoppingEffName(), *this, EffectTime);
  Looks::Sound(Heard::RockDog);
  _timers.After(this, PopDelay, [this, finishCallback] { PlayPopAnimation(finishCallback); });
}

// ---- The surprise box.

void GamePuzzleNodeSurpriseBox::Reset() {
  GamePuzzleNodeBlocker::Reset();
  if (Effect) Effect->Object()->SetActive(false);
}

void GamePuzzleNodeSurpriseBox::OnHPDown() {
  GamePuzzleNodeBlocker::OnHPDown();
  ShowEffect(Looks::NameFor(PopAniName, HitPoint()));
}

void GamePuzzleNodeSurpriseBox::ShowEffect(std::string_view animation) {
  if (!Effect || animation.empty()) return;
  Effect->Object()->SetActive(true);
  Effect->Play(animation, false);
}

void GamePuzzleNodeSurpriseBox::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  Looks::Play(_skeletonAni, "hit1");
  ShowEffect("hit1");
  _timers.After(this, PopDelay,
                [this, &popMethod, finishCallback] { GamePuzzleNodeBlocker::DoPop(popMethod, finishCallback); });
}

// ---- The launcher.

void GamePuzzleNodeLauncher::Reset() {
  GamePuzzleNodeBlocker::Reset();
  ShowIdleEffect();
}

void GamePuzzleNodeLauncher::ShowIdleEffect() {
  for (int at = 0; at < std::ssize(idleEffect); ++at) Looks::SetActive(idleEffect[at], at + 1 == HitPoint());
}

void GamePuzzleNodeLauncher::OnHPDown() {
  ShowIdleEffect();
  Looks::PlayThenIdle(_skeletonAni, Looks::NameFor(PopAniName, HitPoint() + 1), IdleName());
  Looks::Sound(Heard::LauncherPop);
  PlayFinalPopEffect();
}

void GamePuzzleNodeLauncher::PlayFinalPopEffect() { Looks::Effect(POP_NAME, *this, EffectTime); }
