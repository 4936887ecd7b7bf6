#pragma once

/// Owns all managers that are not components, until the application ends.
class SimpleSingletons {
 public:
  static void Add(std::unique_ptr<Tracked> manager);
  /// Destroys the manager at the beginning of the next frame, because the caller may be one of its own functions.
  static void Destroy(Tracked* manager);
};

/// Base class of managers that are not components. The first call of Instance() creates the manager. After Destroy(),
/// the next call creates a new one.
template <class T>
class SimpleSingleton : public Tracked {
 public:
  PROPERTY static Ref<T> Instance() {
    if (!_instance) [[unlikely]]
      Make();
    return _instance;
  }
  static bool HasInstance() { return static_cast<bool>(_instance); }
  /// Does nothing. `Instance()->Touch()` creates the manager at a chosen moment.
  void Touch() {}
  /// Called once after construction. Must not call Instance(), because the instance is only stored afterwards.
  virtual void Init() {}
  /// Destroys the manager at the beginning of the next frame. The next call of Instance() creates a new one. An
  /// override must also call SimpleSingleton::Destroy().
  virtual void Destroy() {
    if (_instance != static_cast<T*>(this)) return;
    _instance = nullptr;
    SimpleSingletons::Destroy(this);
  }

 protected:
  static inline Ref<T> _instance;

 private:
  static void Make() {
    auto made = std::make_unique<T>();
    made->Init();
    _instance = made.get();
    SimpleSingletons::Add(std::move(made));
  }
};
