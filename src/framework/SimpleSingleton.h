#pragma once

/// Owns the managers that are plain objects, until the application ends.
class PlainManagers {
 public:
  static void Keep(std::unique_ptr<Tracked> manager);
  /// It goes when the next frame begins, for whoever destroys it may still stand inside it.
  static void Destroy(Tracked* manager);
};

/// Base of managers that are plain objects: made at the first question, gone after Destroy, then made afresh.
template <class T>
class SimpleSingleton : public Tracked {
 public:
  PROPERTY static Ref<T> Instance() {
    if (!_instance) [[unlikely]]
      Make();
    return _instance;
  }
  static bool HasInstance() { return static_cast<bool>(_instance); }
  /// Calling it on Instance brings a manager into being at a chosen moment.
  void Touch() {}
  /// The manager's own set-up. The instance is stored after it, so it does not ask for Instance.
  virtual void Init() {}
  /// The next question for the instance makes a new one. A manager that releases something itself runs this too.
  virtual void Destroy() {
    if (_instance != static_cast<T*>(this)) return;
    _instance = nullptr;
    PlainManagers::Destroy(this);
  }

 protected:
  static inline Ref<T> _instance;

 private:
  static void Make() {
    auto made = std::make_unique<T>();
    made->Init();
    _instance = made.get();
    PlainManagers::Keep(std::move(made));
  }
};
