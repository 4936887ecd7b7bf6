#include "puzzle/view/nodes/GameNodeAniSeqManager.h"

#include "engine/files/text/Text.h"
#include "engine/motion/tweens/Tweens.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

namespace {

using SeqAniType = GameNodeAniSeqManager::SeqAniType;
using enum SeqAniType;

const std::vector KillInSwitch{Dither, Hint};
const std::vector KillInDrop{Dither, Hint, Blast, Wind};

std::string IdOf(Ref<SceneObject> view, SeqAniType type) { return ToText(view->Id()) + ToText(type); }

void ResetPlacementIfAtRest(Ref<SceneObject> view, SeqAniType ended) {
  for (SeqAniType type : KillInDrop)
    if (type != ended && GameNodeAniSeqManager::IsPlayingTween(view, type)) return;
  if (Ref<GamePuzzleNode> node = view->Get<GamePuzzleNode>(); node && node->IsPieceIdle()) node->ResetPlacement();
}

}  // namespace

Sequence GameNodeAniSeqManager::GetAnimationSequence(Ref<SceneObject> view, SeqAniType type) {
  Sequence sequence;
  sequence.Named(IdOf(view, type)).OwnedBy(view).WhenComplete([view, type] { ResetPlacementIfAtRest(view, type); });
  return sequence;
}

bool GameNodeAniSeqManager::IsPlayingTween(Ref<SceneObject> view, SeqAniType type) {
  return tweens::IsPlaying(IdOf(view, type));
}

int GameNodeAniSeqManager::KillSeq(Ref<SceneObject> view, SeqAniType type, bool complete) {
  return tweens::Count() > 0 ? tweens::StopNamed(IdOf(view, type), complete) : 0;
}

int GameNodeAniSeqManager::KillSeqArray(Ref<SceneObject> view, const std::vector<SeqAniType>& types) {
  int stopped = 0;
  for (SeqAniType type : types) stopped += KillSeq(view, type);
  return stopped;
}

int GameNodeAniSeqManager::KillSeqInSwitch(Ref<SceneObject> view) { return KillSeqArray(view, KillInSwitch); }

int GameNodeAniSeqManager::KillSeqInDrop(Ref<SceneObject> view) { return KillSeqArray(view, KillInDrop); }

int GameNodeAniSeqManager::KillAllSeqControled(Ref<SceneObject> view) { return KillSeqArray(view, KillInDrop); }
