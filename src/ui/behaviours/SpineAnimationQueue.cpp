#include "ui/behaviours/SpineAnimationQueue.h"

#include "engine/motion/skeletons/Skeleton.h"

void SpineAnimationQueue::DoRestart() {
  _animationIndex = 0;
  PlayCurrent();
}

void SpineAnimationQueue::OnSpineComplete() {
  ++_animationIndex;
  PlayCurrent();
}

void SpineAnimationQueue::PlayCurrent() {
  Ref<Skeleton> skeleton = Object()->Get<Skeleton>();
  if (!skeleton || _animationIndex >= AnimationQueue.size()) return;
  const bool isLast = _animationIndex + 1 == AnimationQueue.size();
  Ref<Track> track = skeleton->Play(AnimationQueue[_animationIndex], isLast && LastLoop);
  if (track && !isLast) track->WhenComplete({this, &SpineAnimationQueue::OnSpineComplete});
}
