#pragma once

namespace engine {
class Animator;
}

/// Small helpers of the home, its screenplays and their debug panels.
class ConstructUtility {
 public:
  /// "PointNode:" and a point of the path graph, or "x,y" at the default point's depth; else the default point.
  static Vector3 TargetStrToPos(const std::string& targetStr);

  // ---- Objects.
  /// Unlike a plain Destroy, it leaves its parent's children at once.
  static void SafeDestroy(Ref<SceneObject> go);
  static void SetLayer(Ref<Transform> transGo, const std::string& layerName);
  /// Over the whole tree, but for objects that stand on one of the excepted layers.
  static void SetLayer(Ref<Transform> transGo, int layer, const std::vector<int>& exceptLayer = {});
  /// Depth first, among the parent itself and what is active below it.
  static Ref<Transform> FindChild(Ref<Transform> pParent, const std::string& name);
  /// Gives it the other's parent and local place.
  static void SetDataAs(Ref<Transform> thisTransform, Ref<Transform> other);
  static bool IsAnimatorPlaying(Ref<Animator> _animator);

  // ---- Files.
  PROPERTY static bool IsPersistantAvailable();
  static std::string AssetPathToFull(const std::string& assetPath);
  static std::string FileToPersistentPath(const std::string& fileName);
  static std::string FileToStreamingPath(const std::string& fileName);
  /// A write that fails is an error of the caller.
  static void SavePersistentData(const std::string& fileName, const Bytes& bytes);
  static void SaveStreamingData(const std::string& fileName, const Bytes& bytes);
  /// The callback comes once, with none when the file cannot be read.
  static void LoadPersistentData(const std::string& fileName, Callback<void(std::optional<Bytes>)> onDataLoaded);
  static void LoadSteamingData(const std::string& fileName, Callback<void(std::optional<Bytes>)> onDataLoaded);
  static Routine LoadPathDataCoroutine(std::string path, bool isStreamingAsset,
                                       Callback<void(std::optional<Bytes>)> action);

  // ---- For developers.
  /// A cell of a grid over the screen; negative indexes count from the right and the bottom.
  static Rect ButtonRect(int xIndex, int yIndex);
  static void ImportentError(const std::string& error);
  static void WriteTextFileLine(const std::string&, const std::vector<std::string>&) {}
  static void Debug(const std::string&, const std::string&) {}
  static void Log(const std::string& tag, const std::string& content);
  static void Warning(const std::string& tag, const std::string& content);
  static void Error(const std::string& tag, const std::string& content);

  /// Free floor in the middle of the first room.
  static inline const Vector3 DefaultPoint{-36.346f, -6.122f, -25.06267f};
  static constexpr bool IsPersistantAvailableOnDevice = true;
  static constexpr const char* PointNodeKey = "PointNode:";
  static inline float ButtonWidth = 400;
  static inline float ButtonHeight = 100;

 private:
  static inline Ref<Transform> _transGarbageRoot;
};
