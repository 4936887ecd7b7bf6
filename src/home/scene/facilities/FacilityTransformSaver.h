#pragma once

/// Stores a facility's transform, parent and name while a bounce or an effect moves the facility, and restores them
/// afterwards.
class FacilityTransformSaver {
 public:
  /// Does nothing if a state is already saved. LoadTransformData() restores that state and deletes it.
  void SaveTransformData(Ref<Transform> t);
  void LoadTransformData(Ref<Transform> t);

 private:
  Vector3 _saveLocalPosition;
  Vector3 _saveLocalScale;
  Quaternion _saveLocalRotation;
  Ref<SceneObject> _saveParent;
  int _saveSiblingIndex = 0;
  std::string _saveName;
  bool _transformSaved = false;
};
