/*
 * Shows a body through a skeleton sprite whose own clock stands still; UpdateFrameSelf moves the
 * pose on. A requested animation name is first reduced to the walk or the idle clip, then the
 * number of the current direction is added to pick the clip to play. The methods use the skeleton
 * without a null check, so Init has to succeed before they are called.
 */
#include "home/story/drawables/DrawableSpine.h"

#include "engine/files/text/Text.h"
#include "engine/motion/skeletons/SkeletonSprite.h"
#include "framework/timers/TimerUtility.h"
#include "home/scene/effects/RendererDataSave.h"

namespace Tessel::Construct {
namespace {

// The idle animation "zhanli" is played as "daiji", so a name has to pass through here before it
// is compared with _currentAnimationName.
const char* WalkOrIdle(const std::string& anim) { return anim == "zoulu" ? "zoulu" : "daiji"; }

}  // namespace

bool DrawableSpine::Init(const std::string& name) {
  Ref<SceneObject> body = LoadPrefab(PrefabResourcesPath, name);
  if (!body) return false;
  _transform = body->GetTransform();
  _skeletonAniamtion = body->FindInTree<SkeletonSprite>();
  if (!_skeletonAniamtion) return false;
  _skeletonAniamtion->SetTimeScale(0);  // paused, not disabled: a disabled skeleton isn't drawn
  if (Ref<RendererDataSave> saved = body->Get<RendererDataSave>())
    TimerUtility::Instance()->AddDelay("SpineRenderFix_" + DrawableID, 0.5f,
                                       {saved.Get(), &RendererDataSave::LoadData2}, body);
  return _skeletonAniamtion->Initialise(true);
}

Ref<Transform> DrawableSpine::GetTransformFoot() const { return _skeletonAniamtion->GetTransform(); }
int DrawableSpine::DegreeToDirection(float) const { return 3; }
bool DrawableSpine::IsAnimationLoop(const std::string& animName) const {
  return std::ranges::count(LoopAnimations, animName) > 0;
}
bool DrawableSpine::IsCurrentAnimationLooping() const { return true; }

std::optional<AnimationData> DrawableSpine::GetAnimationData(const std::string& animName) const {
  if (!IsAnimationLoop(animName)) return {};
  return AnimationData{.AnimationName = animName, .IsLoop = true};
}

float DrawableSpine::GetAnimationTime() const { return _skeletonAniamtion->Time(); }
void DrawableSpine::SetAlpha(float alpha) { _skeletonAniamtion->SetAlpha(alpha); }

void DrawableSpine::PlayAnimation(const std::string& anim, bool) {
  auto [frame, sign] = DirectionRenderData.at(_currentDirection);
  _currentAnimationName = WalkOrIdle(anim);
  // Direction 3 holds {3, 1}, so "zoulu" plays "zoulu_3" with a positive x scale.
  _skeletonAniamtion->Play(Format("{0}_{1}", _currentAnimationName, frame), true);
  Vector3 scale = GetTransformFoot()->LocalScale();
  // abs() drops the mirroring of an earlier call. Without it, a scale of -2 would stay -2 for a
  // sign of 1.
  GetTransformFoot()->SetLocalScale({std::abs(scale.x) * static_cast<float>(sign), scale.y, scale.z});
}

bool DrawableSpine::IsAnimationPlaying(const std::string& anim) const {
  // WalkOrIdle turns unknown names into the idle clip. Without the first check, "paobu" would
  // count as playing while the body stands idle.
  return IsAnimationLoop(anim) && _currentAnimationName == WalkOrIdle(anim) && _skeletonAniamtion->Playing();
}

void DrawableSpine::UpdateFrameSelf(float deltaTime) {
  _skeletonAniamtion->SetTimeScale(1);
  _skeletonAniamtion->Advance(deltaTime);
  _skeletonAniamtion->SetTimeScale(0);
}

void DrawableSpine::SetBodyDegree(float degree) {
  int direction = DegreeToDirection(degree);
  if (std::exchange(_currentDirection, direction) == direction) return;
  // Read before PlayAnimation switches the clip; the new clip is then advanced by this time.
  float time = GetAnimationTime();
  PlayAnimation(_currentAnimationName, true);
  UpdateFrameSelf(time);
}

}  // namespace Tessel::Construct
