#include "home/story/persons/TalkPopScreenChecker.h"

#include "engine/ui/Rectangle.h"
#include "engine/world/BoxCollider.h"
#include "home/scene/ConstructManager.h"

namespace {

/// Returns where the speech bubble begins on one axis. If the bubble crosses the wall (an edge of the screen), returns
/// the nearest position inside.
float ClampBeginInsideWall(float begin, float centre, float size, float wall) {
  const bool crosses = std::abs(wall - centre) < size / 2 || std::abs(centre) > std::abs(wall);
  return !crosses ? begin : wall >= 0 ? wall - size : wall;
}

}  // namespace

void TalkPopScreenChecker::OnWake() { _boxCollider = Object()->FindInTree<BoxCollider>(); }

void TalkPopScreenChecker::OnLateFrame() {
  if (TransFollowTarget) UpdatePopPosition();
  _onLateUpdate(_lateUpdateUserData);
}

void TalkPopScreenChecker::Init(float width, float height) {
  const Ref<Transform> parent = Object()->Parent()->GetTransform();
  _collideFrame = parent->DirectionToWorld({width, height});
  _collideOffset = parent->DirectionToWorld(_boxCollider->Offset());
  _arrowPosMax = std::max(width - WidthGap, WidthGap);
}

void TalkPopScreenChecker::SetOnLateUpdate(Callback<void(ScriptResults)> pOnLateUpdate,
                                           const ScriptResults& pUserData) {
  _onLateUpdate = pOnLateUpdate;
  _lateUpdateUserData = pUserData;
}

/// Measures the bubble again first, because its text may have changed in this frame.
void TalkPopScreenChecker::UpdatePopPosition() {
  Init(_boxCollider->Size().x, _boxCollider->Size().y);
  const Vector3 target = ConstructManager::Instance()->WorldToCanvas(TransFollowTarget->Position() + _heightOffset);
  GetTransform()->SetPosition(CalculatePopPosition(target));
  if (Ref<Rectangle> arrow = ActiveArrow(target)) UpdateArrowPosition(arrow, target);
}

Vector3 TalkPopScreenChecker::CalculatePopPosition(Vector3 target) const {
  Vector2 centre = Vector2(target) + _collideOffset;
  if (auto side = CastRay({}, centre, Layers::Mask("TalkPopCollider_Vertical")))
    target.x = ClampBeginInsideWall(target.x, centre.x, _collideFrame.x, side->point.x);
  centre.x = target.x;
  if (auto edge = CastRay({}, centre, Layers::Mask("TalkPopCollider_Horizontal")))
    target.y = ClampBeginInsideWall(target.y, centre.y, _collideFrame.y, edge->point.y);
  return target;
}

Ref<Rectangle> TalkPopScreenChecker::ActiveArrow(Vector3 target) {
  if (!TransArrowDown) return nullptr;
  const bool above = GetTransform()->Position().y >= target.y - _collideFrame.y / 2;
  TransArrowDown->Object()->SetActive(above);
  if (TransArrowUp) TransArrowUp->Object()->SetActive(!above);
  return above ? TransArrowDown : TransArrowUp;
}

void TalkPopScreenChecker::UpdateArrowPosition(Ref<Rectangle> arrow, Vector3 target) const {
  const Ref<Transform> place = arrow->GetTransform();
  Vector3 local = place->LocalPosition(), scale = place->LocalScale();
  local.x = arrow->Object()->Parent()->GetTransform()->PointToLocal(target).x;
  place->SetLocalPosition(local);
  const float x = std::clamp(arrow->AnchoredPosition().x, WidthGap, _arrowPosMax);
  arrow->SetAnchoredPosition({x, arrow->AnchoredPosition().y});
  scale.x = x <= (WidthGap + _arrowPosMax) / 2 ? std::abs(scale.x) : -std::abs(scale.x);
  place->SetLocalScale(scale);
}
