#pragma once

/// Pools of the tower's scene, by name.
class PocketPoolManager : public Component {
 public:
  enum class PoolInflationType { Increment, Double };  // by what an empty one grows

  /// A name that is known keeps its pool.
  void InitPool(const std::string& poolName, Ref<SceneObject> prefab, int size, PoolInflationType type);
  /// None when there is no such pool, unless it may be made with so many.
  Ref<SceneObject> GetObjectFromPool(const std::string& poolName, Ref<SceneObject> prefab, bool autoActive,
                                     int autoCreate);
  /// One that belongs to no pool is left alone.
  void ReturnObjectToPool(Ref<SceneObject> object);

 private:
  struct Pool {
    Ref<SceneObject> prefab;
    PoolInflationType type;
    int made = 0;
    std::vector<Ref<SceneObject>> free;
  };
  void Grow(const std::string& poolName, Pool& pool, int count);

  Table<std::string, Pool> _poolDict;
};

/// Names the pool of an object.
class PocketPoolObject : public Component {
 public:
  std::string poolName;
  bool isPooled = false;
};

/// Also for who may have no scene.
class PocketPoolManagerEx {
 public:
  static Ref<SceneObject> Spawn(Ref<PocketPoolManager> manager, const std::string& poolName, Ref<SceneObject> prefab);
  static void DeSpawn(Ref<PocketPoolManager> manager, Ref<SceneObject> object);
  static void DeSpawn(Ref<PocketPoolManager> manager, Ref<Transform> transform);
};
