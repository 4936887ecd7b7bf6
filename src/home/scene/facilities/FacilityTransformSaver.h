#pragma once

/// Keeps a facility's place while a pop or an effect holds it.
class FacilityTransformSaver {
 public:
  /// The first save holds until it is loaded.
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
