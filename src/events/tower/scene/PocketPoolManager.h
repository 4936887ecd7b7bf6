#pragma once

/// Object pools of the tower's scene. Each pool has a name.
class PocketPoolManager : public Component {
 public:
  enum class PoolInflationType { Increment, Double };  // an empty pool grows by one object, or doubles its size

  /// Creates a pool with `size` objects. Does nothing if a pool with this name exists.
  void InitPool(const std::string& poolName, Ref<SceneObject> prefab, int size, PoolInflationType type);
  /// Returns an object from the pool. If the pool doesn't exist, creates it with `autoCreate` objects, or returns null
  /// if `autoCreate` is 0.
  Ref<SceneObject> GetObjectFromPool(const std::string& poolName, Ref<SceneObject> prefab, bool autoActive,
                                     int autoCreate);
  /// Ignores objects that don't come from a pool.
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

/// Added to each object of a pool, to store the name of the pool.
class PocketPoolObject : public Component {
 public:
  std::string poolName;
  bool isPooled = false;
};

/// Pool functions that accept a null manager, for code that may run without the tower's scene.
class PocketPoolManagerEx {
 public:
  static Ref<SceneObject> Spawn(Ref<PocketPoolManager> manager, const std::string& poolName, Ref<SceneObject> prefab);
  static void DeSpawn(Ref<PocketPoolManager> manager, Ref<SceneObject> object);
  static void DeSpawn(Ref<PocketPoolManager> manager, Ref<Transform> transform);
};
