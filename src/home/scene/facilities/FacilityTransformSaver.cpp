/*
 * Remembers an object's parent, sibling index, local transform and name, and puts them back once.
 * Until that happens further saves are ignored, so the first saved state is the one restored.
 */
#include "home/scene/facilities/FacilityTransformSaver.h"

void FacilityTransformSaver::SaveTransformData(Ref<Transform> t) {
  if (std::exchange(_transformSaved, true)) return;
  Ref<SceneObject> object = t->Object();
  _saveLocalPosition = t->LocalPosition();
  _saveLocalScale = t->LocalScale();
  _saveLocalRotation = t->LocalRotation();
  _saveParent = object->Parent();
  _saveSiblingIndex = object->Index();
  _saveName = object->Name();
}

void FacilityTransformSaver::LoadTransformData(Ref<Transform> t) {
  if (!std::exchange(_transformSaved, false)) return;
  Ref<SceneObject> object = t->Object();
  // The parent comes first because the sibling index counts within it.
  object->SetParent(_saveParent, Keep::Local);
  t->SetLocalPosition(_saveLocalPosition);
  t->SetLocalScale(_saveLocalScale);
  t->SetLocalRotation(_saveLocalRotation);
  object->SetIndex(_saveSiblingIndex);
  object->SetName(_saveName);
}
