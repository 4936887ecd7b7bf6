#include "home/story/drawables/DrawableObject.h"

#include "config/ConfManager.h"
#include "config/sheets/home/DrawableResInfoSheet.h"
#include "content/GameAssetManager.h"
#include "home/scene/ConstructConst.h"
#include "home/scene/facilities/ILookAtTarget.h"
#include "home/story/drawables/DrawableModel.h"
#include "home/story/drawables/DrawableSpine.h"

namespace Tessel::Construct {
namespace {

constexpr float TurnRate = 10, FadeRate = 7;  // lerp factors per second

/// Converts a direction on the screen to an angle on the floor. The tilted camera shortens the floor's depth, so y is
/// scaled back first.
float DegreeOf(Vector2 way, float tiltSine) {
  float angle = Angle({way.x, way.y / tiltSine}, {1, 0});
  return way.y > 0 ? -angle : angle;
}

float HeadTurn(float from, float to) {
  return std::clamp(DeltaAngle(from, to), -DrawableObject::HeadDegreeMax, DrawableObject::HeadDegreeMax);
}

float EaseAngleTowards(float from, float to) {
  if (Clock::Delta() == 0) return from;
  float degree = LerpAngle(from, to, Clock::Delta() * TurnRate);
  return std::abs(DeltaAngle(degree, to)) < 0.5f ? to : degree;
}

}  // namespace

Shared<DrawableObject> DrawableObject::CreateObject(const std::string& drawableId,
                                                    Callback<void(Shared<DrawableObject>)> onComplete) {
  auto row = ConfManager::Instance()->LoadDrawableResInfoSheet()->GetDrawableResInfoData(drawableId);
  if (row) return CreateObject(static_cast<DrawType>(row->Type), row->Name, drawableId, std::move(onComplete));
  engine::Log::Error("There is no drawable {}", drawableId);
  return nullptr;
}

Shared<DrawableObject> DrawableObject::CreateObject(DrawType drawType, const std::string& name,
                                                    const std::string& drawableID,
                                                    Callback<void(Shared<DrawableObject>)> onComplete) {
  Shared<DrawableObject> made;
  if (drawType == DrawType::Model) made = std::make_shared<DrawableModel>();
  if (drawType == DrawType::Spine) made = std::make_shared<DrawableSpine>();
  if (!made) return nullptr;
  made->DrawableID = drawableID;
  made->DrawableDrawType = drawType;
  if (!made->Init(name)) {
    engine::Log::Error("The drawable {} has no body {}", drawableID, name);
    if (made->_transform) made->_transform->Object()->Destroy();
    return nullptr;
  }
  made->SetBodyDegree(made->_bodyDegree);
  onComplete(made);
  std::erase(sDrawableObjList, nullptr);
  sDrawableObjList.push_back(made.get());
  return made;
}

Ref<SceneObject> DrawableObject::LoadPrefab(const std::string& folder, const std::string& name) {
  Asset<SceneObject> original = GameAssetManager::LoadPrefab(folder + "/" + name);
  return original ? original->Copy() : nullptr;
}

void DrawableObject::Unload() { std::erase(sDrawableObjList, this); }

void DrawableObject::Log(const std::string& str) {
  if (sDebug) engine::Log::Warning(str);
}

void DrawableObject::UpdateFrame(float deltaTime) {
  Ref<DrawableObject> self = this;
  UpdateFrameSelf(deltaTime);
  if (!self || !_transform) return;  // the handler of a key frame may have destroyed the person
  UpdateFace();
  UpdateAlpha();
}

Ref<Transform> DrawableObject::MyTransform() const { return _transform; }
float DrawableObject::RenderZ() const { return _transform ? _transform->Position().z : 0; }
float DrawableObject::AnimationScale() const { return _animationScale; }
void DrawableObject::SetAnimationScale(float scale) { _animationScale = scale; }

// ---- Defaults for drawables that don't support these functions.
void DrawableObject::ChangeSkin(const std::string&) {}
void DrawableObject::PlayReverseAnimation(const std::string&) {}
bool DrawableObject::IsCurrentAnimationLooping() const { return false; }
std::optional<AnimationData> DrawableObject::GetAnimationData(const std::string&) const { return {}; }
void DrawableObject::TriggerLeftTriggers(const std::string&, bool) {}
void DrawableObject::SetMoveScale(float) {}
void DrawableObject::SetAnimatorParamFloat(const std::string&, float) {}
void DrawableObject::SimluteLinkTransform(Ref<Transform>, const std::string&, float, const std::string&) {}
void DrawableObject::SetHeadDegree(float) {}

// ---- Facing.
float DrawableObject::CurrentBodyDegree() const { return _bodyDegree; }
float DrawableObject::TargetBodyDegree() const { return _bodyDegreeTarget; }
void DrawableObject::SetTargetBodyDegree(float degree) { _bodyDegreeTarget = degree; }
float DrawableObject::HeadTargetDegree() const { return _headTargetDegree; }

float DrawableObject::PosToDegree(Vector3 pos) const { return DegreeOf(pos - _transform->Position(), CAMERA_SIN); }

void DrawableObject::LookAt(Vector3 targetPos) {
  if (_transform) _bodyDegreeTarget = DegreeOf(targetPos - _transform->Position(), ConstructConst::CameraSin);
}

void DrawableObject::LookAtFast(Vector3 targetPos) {
  if (!_transform) return;
  LookAt(targetPos);
  SetBodyDegreeTarget(_bodyDegreeTarget, true);
}

void DrawableObject::LookAtTarget(Ref<ILookAtTarget> target, bool isImmediate) {
  _bodyLookTarget = target;
  if (!target) return;
  if (isImmediate)
    LookAtFast(target->GetLookAtWorldPos());
  else
    LookAt(target->GetLookAtWorldPos());
}

void DrawableObject::HeadLookAt(Ref<ILookAtTarget> target, bool isImmediate) {
  _headTarget = target;
  if (!target)
    SetHeadDegreeTarget(_bodyDegreeTarget, isImmediate);
  else if (isImmediate)
    SetHeadDegreeTarget(target->GetLookAtWorldPos(), true);
}

void DrawableObject::SetBodyDegreeTarget(float degree, bool isImmediate) {
  _bodyDegreeTarget = degree;
  if (isImmediate) _bodyDegree = degree;
  SetBodyDegree(_bodyDegree);
}
void DrawableObject::SetBodyDegreeTarget(Vector3 posTarget, bool isImmediate) {
  SetBodyDegreeTarget(PosToDegree(posTarget), isImmediate);
}

void DrawableObject::SetHeadDegreeTarget(float degree, bool isImmediate) {
  _headTargetDegree = HeadTurn(_bodyDegreeTarget, degree);
  if (!isImmediate) return;
  _headCurrentDegree = _headTargetDegree;
  SetHeadDegree(_headCurrentDegree);
}
void DrawableObject::SetHeadDegreeTarget(Vector3 posTarget, bool isImmediate) {
  SetHeadDegreeTarget(PosToDegree(posTarget), isImmediate);
}

void DrawableObject::UpdateFace() {
  if (IsUseAnimationFace) return;
  if (_bodyLookTarget) LookAt(_bodyLookTarget->GetLookAtWorldPos());
  if (_bodyDegree != _bodyDegreeTarget) {
    _bodyDegree = EaseAngleTowards(_bodyDegree, _bodyDegreeTarget);
    SetBodyDegree(_bodyDegree);
  }
  if (_headTarget) _headTargetDegree = HeadTurn(_bodyDegree, PosToDegree(_headTarget->GetLookAtWorldPos()));
  _headCurrentDegree = EaseAngleTowards(_headCurrentDegree, _headTargetDegree);
  SetHeadDegree(_headCurrentDegree);
}

// ---- Fading.
float DrawableObject::Alpha() const { return _currentAlpha; }

void DrawableObject::SetAlphaTarget(float alpha, bool isImmediate) {
  _currentAlphaTarget = alpha;
  if (!isImmediate) return;
  _currentAlpha = alpha;
  SetAlpha(alpha);
}

void DrawableObject::UpdateAlpha() {
  if (_currentAlpha == _currentAlphaTarget) return;
  _currentAlpha = Lerp(_currentAlpha, _currentAlphaTarget, Clock::Delta() * FadeRate);
  if (std::abs(_currentAlphaTarget - _currentAlpha) < 0.01f) _currentAlpha = _currentAlphaTarget;
  SetAlpha(_currentAlpha);
}

}  // namespace Tessel::Construct
