#pragma once

namespace engine {
class Animator;
}

/// Small helper functions for the home, its screenplays and their debug panels.
class ConstructUtility {
 public:
  /// Parses a position. "PointNode:NAME" is a point of the path graph, and "x,y" is a point at the z of DefaultPoint.
  /// Returns DefaultPoint for all other texts.
  static Vector3 TargetStrToPos(const std::string& targetStr);

  // ---- Objects.
  /// Destroys the object, and removes it from its parent at once. After a plain Destroy(), it can still be among the
  /// parent's children until the next frame.
  static void SafeDestroy(Ref<SceneObject> go);
  static void SetLayer(Ref<Transform> transGo, const std::string& layerName);
  /// Sets the layer of the object and everything below it. Skips objects that are on one of the layers in
  /// `exceptLayer`.
  static void SetLayer(Ref<Transform> transGo, int layer, const std::vector<int>& exceptLayer = {});
  /// Finds an object by name, depth first. Searches the parent itself and its active descendants.
  static Ref<Transform> FindChild(Ref<Transform> pParent, const std::string& name);
  /// Gives `thisTransform` the parent and the local transform of `other`.
  static void SetDataAs(Ref<Transform> thisTransform, Ref<Transform> other);
  static bool IsAnimatorPlaying(Ref<Animator> _animator);

  // ---- Files.
  PROPERTY static bool IsPersistantAvailable();
  static std::string AssetPathToFull(const std::string& assetPath);
  /// Returns the file's path in the folder for saved data. The file needn't exist.
  static std::string FileToPersistentPath(const std::string& fileName);
  static std::string FileToStreamingPath(const std::string& fileName);
  /// Throws if the file can't be written.
  static void SavePersistentData(const std::string& fileName, const Bytes& bytes);
  static void SaveStreamingData(const std::string& fileName, const Bytes& bytes);
  /// Calls the callback exactly once. It receives nullopt if the file can't be read.
  static void LoadPersistentData(const std::string& fileName, Callback<void(std::optional<Bytes>)> onDataLoaded);
  static void LoadSteamingData(const std::string& fileName, Callback<void(std::optional<Bytes>)> onDataLoaded);
  static Routine LoadPathDataCoroutine(std::string path, bool isStreamingAsset,
                                       Callback<void(std::optional<Bytes>)> action);

  // ---- For debugging.
  /// Returns a cell of a grid over the screen, to place debug buttons. Negative indexes count from the right and the
  /// bottom.
  static Rect ButtonRect(int xIndex, int yIndex);
  /// Logs a warning, not an error.
  static void ImportentError(const std::string& error);
  /// Does nothing.
  static void WriteTextFileLine(const std::string&, const std::vector<std::string>&) {}
  /// Does nothing.
  static void Debug(const std::string&, const std::string&) {}
  static void Log(const std::string& tag, const std::string& content);
  static void Warning(const std::string& tag, const std::string& content);
  static void Error(const std::string& tag, const std::string& content);

  /// A free spot on the floor, in the middle of the first room.
  static inline const Vector3 DefaultPoint{-36.346f, -6.122f, -25.06267f};
  static constexpr bool IsPersistantAvailableOnDevice = true;
  static constexpr const char* PointNodeKey = "PointNode:";
  static inline float ButtonWidth = 400;
  static inline float ButtonHeight = 100;

 private:
  static inline Ref<Transform> _transGarbageRoot;
};
