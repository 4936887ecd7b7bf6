#pragma once

/// Creates the views of pieces, layers and tiles. Views without graphics (see `Headless`) have the same component as
/// drawn views, but no pictures. The same seed must play the same game with both kinds. So everything that the model
/// waits for is timed by the level's clock (PuzzleTimer), and tweens are only decoration.
class PuzzleViews {
 public:
  /// Creates a view from the prefab with this name. The view has no graphics if `Headless` is set or the prefab doesn't
  /// exist.
  static Ref<SceneObject> Spawn(const std::string& name);
  /// Creates a view and returns its component T. Adds a T if the view has none.
  template <class T>
  static Ref<T> SpawnAs(const std::string& name) {
    return Spawn(name)->template GetOrAdd<T>();
  }
  static void Despawn(Ref<SceneObject> object);
  /// Runs the action after this many seconds on the level's clock (PuzzleTimer). If `seconds` is 0, runs the action
  /// within this call. Ignores an empty action.
  static void After(float seconds, Callback<void()> action);

  /// If true, all new views have no graphics, for tests and automated runs. Set this before a level starts.
  static inline bool Headless = false;
};

/// Marks a view without graphics, and stores the name of the prefab that it stands for.
class HeadlessView : public Component {
 public:
  std::string TemplateName;
};
