#pragma once

class TransformUtility {
 public:
  static void SetIdentityLocal(Ref<SceneObject> target);
  /// Makes the object's rectangle fill its parent's rectangle.
  static void FullInGridCell(Ref<SceneObject> target);
  /// Destroys the children immediately, not at the beginning of the next frame.
  static void KillChildren(Ref<SceneObject> parent);
  /// Changes the parent, and sets the local scale to 1.
  static void SetParent(Ref<SceneObject> t, Ref<SceneObject> parent, bool worldPositionStay);
  static void SetGlobleScale(Ref<SceneObject> t, Vector3 scale);
  /// Finds an object below `t` by a path such as "Panel.[2].Icon": names, or indices in brackets. Returns null if the
  /// last name doesn't exist. Throws if an earlier part doesn't exist or an index is out of range.
  static Ref<SceneObject> FindInHierachy(Ref<SceneObject> t, const std::string& name);
  static void SetLocalRotation(Ref<SceneObject> t, float xDegree, float yDegree, float zDegree);
};
