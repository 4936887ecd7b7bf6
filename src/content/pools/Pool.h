#pragma once

class PoolBoss;

namespace MarlowFramework {

/// Shortcuts to the functions of PoolBoss.
class Pool {
 public:
  /// Creates the PoolBoss from a prefab, or initializes the one that exists. Later calls do nothing.
  static void Init(Ref<SceneObject> prefab);
  /// Returns true if PoolBoss has created its pools. Ignores `prefab`.
  static bool LoadedFinished(Ref<SceneObject> prefab);
  static Ref<SceneObject> Spawn(const std::string& name, Vector3 position, Quaternion rotation,
                                Ref<SceneObject> parent);
  static Ref<SceneObject> Spawn(const std::string& name, Vector3 position, Quaternion rotation);
  static Ref<SceneObject> SpawnOutside(const std::string& name, Vector3 position, Quaternion rotation);
  /// Returns the object to its pool. The result is false if the object belongs to no pool.
  static bool Despawn(Ref<SceneObject> object);
  static void DespwanAll();

 private:
  static inline Ref<PoolBoss> mInited;
};

}  // namespace MarlowFramework
