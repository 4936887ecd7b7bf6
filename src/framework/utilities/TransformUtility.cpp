#include "framework/utilities/TransformUtility.h"

#include "engine/files/text/Text.h"
#include "engine/ui/Rectangle.h"

namespace {

Ref<SceneObject> FindChildByPathPart(const SceneObject& from, std::string_view part) {
  bool bracketed = part.starts_with('[') && part.ends_with(']');
  std::optional<int> index = bracketed ? TryParse<int>(part.substr(1, part.size() - 2)) : std::nullopt;
  if (!index) return from.Child(part);
  if (*index < 0 || *index >= from.ChildCount())
    throw std::out_of_range(Format("{0} has no child {1}", from.Name(), part));
  return from.Child(*index);
}

}  // namespace

void TransformUtility::SetIdentityLocal(Ref<SceneObject> target) {
  Ref<Transform> place = target->GetTransform();
  place->SetLocalScale({1, 1, 1});
  place->SetLocalRotation({});
  place->SetLocalPosition({});
}

void TransformUtility::FullInGridCell(Ref<SceneObject> target) {
  Ref<Rectangle> rectangle = target->GetOrAdd<Rectangle>();
  rectangle->SetOffsetMin({});
  rectangle->SetOffsetMax({});
  rectangle->SetAnchorMin({});
  rectangle->SetAnchorMax({1, 1});
  SetIdentityLocal(target);
}

void TransformUtility::KillChildren(Ref<SceneObject> parent) {
  // Loop backwards, because DestroyNow() removes the child from the list. Children that were destroyed earlier in this
  // frame are null.
  for (int at = parent->ChildCount() - 1; at >= 0; --at)
    if (Ref<SceneObject> child = parent->Child(at)) child->DestroyNow();
}

void TransformUtility::SetParent(Ref<SceneObject> t, Ref<SceneObject> parent, bool worldPositionStay) {
  t->SetParent(parent, worldPositionStay ? Keep::World : Keep::Local);
  t->GetTransform()->SetLocalScale({1, 1, 1});
}

void TransformUtility::SetGlobleScale(Ref<SceneObject> t, Vector3 scale) {
  Ref<Transform> place = t->GetTransform();
  place->SetLocalScale({1, 1, 1});
  Vector3 above = place->WorldScale();
  place->SetLocalScale({scale.x / above.x, scale.y / above.y, scale.z / above.z});
}

Ref<SceneObject> TransformUtility::FindInHierachy(Ref<SceneObject> t, const std::string& name) {
  for (const std::string& part : Split(name, '.')) t = FindChildByPathPart(*t, part);
  return t;
}

void TransformUtility::SetLocalRotation(Ref<SceneObject> t, float xDegree, float yDegree, float zDegree) {
  t->GetTransform()->SetLocalAngles({xDegree, yDegree, zDegree});
}
