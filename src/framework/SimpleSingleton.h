#pragma once

/// Keeps destroyed managers until the frame is over: whoever destroyed one may still stand inside it.
class DestroyedSingletons {
 public:
  static void Keep(std::unique_ptr<Tracked> manager);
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
  static bool HasInstance() { return _instance != nullptr; }
  /// Calling it on Instance brings a manager into being at a chosen moment.
  void Touch() {}
  /// The manager's own set-up. The instance is stored after it, so it does not ask for Instance.
  virtual void Init() {}
  /// The next question for the instance makes a new one. A manager that releases something itself runs this too.
  virtual void Destroy() {
    if (_instance != this) return;
    DestroyedSingletons::Keep(std::unique_ptr<Tracked>(std::exchange(_instance, nullptr)));
  }

 private:
  static void Make() {
    auto made = std::make_unique<T>();
    made->Init();
    _instance = made.release();
  }

  static inline T* _instance = nullptr;
};
