#pragma once

class TransformUtility {
 public:
  static void SetIdentityLocal(Ref<SceneObject> target);
  /// Its rectangle fills its parent's.
  static void FullInGridCell(Ref<SceneObject> target);
  /// They are gone when this returns.
  static void KillChildren(Ref<SceneObject> parent);
  /// Its local scale is 1 afterwards.
  static void SetParent(Ref<SceneObject> t, Ref<SceneObject> parent, bool worldPositionStay);
  static void SetGlobleScale(Ref<SceneObject> t, Vector3 scale);
  /// "Panel.[2].Icon": by name or by place. Only the last step may find nothing.
  static Ref<SceneObject> FindInHierachy(Ref<SceneObject> t, const std::string& name);
  static void SetLocalRotation(Ref<SceneObject> t, float xDegree, float yDegree, float zDegree);
};
