#pragma once

/// Where the views of pieces, layers and tiles come from. A silent view is the same component on a bare object: it
/// lacks pictures and nothing else, so one seed plays one game on both kinds. For that, every wait that holds the
/// model runs on the puzzle clock, and tweens only decorate.
class PuzzleViews {
 public:
  /// By the name of its template. Silent when views are, or when the template cannot be had.
  static Ref<SceneObject> Spawn(const std::string& name);
  /// The same, and a T where the name has no class of its own.
  template <class T>
  static Ref<T> SpawnAs(const std::string& name) {
    return Spawn(name)->template Ensure<T>();
  }
  static void Despawn(Ref<SceneObject> object);
  /// Calls back, if there is anything to call, after so much puzzle time; inside the call when that is none.
  static void After(float seconds, Callback<void()> action);

  static inline bool Silent = false;  // tests and runs that look at nothing set it before a level
};

/// Marks a view that came from no template.
class SilentView : public Component {
 public:
  std::string TemplateName;
};
