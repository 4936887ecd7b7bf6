#pragma once

class PoolBoss;

namespace MarlowFramework {

/// The short way to PoolBoss, which it can make from a template.
class Pool {
 public:
  /// Only the first call counts.
  static void Init(Ref<SceneObject> prefab);
  static bool LoadedFinished(Ref<SceneObject> prefab);
  static Ref<SceneObject> Spawn(const std::string& name, Vector3 position, Quaternion rotation,
                                Ref<SceneObject> parent);
  static Ref<SceneObject> Spawn(const std::string& name, Vector3 position, Quaternion rotation);
  static Ref<SceneObject> SpawnOutside(const std::string& name, Vector3 position, Quaternion rotation);
  /// False when it belongs to no pool.
  static bool Despawn(Ref<SceneObject> object);
  static void DespwanAll();

 private:
  static inline Ref<PoolBoss> mInited;
};

}  // namespace MarlowFramework
