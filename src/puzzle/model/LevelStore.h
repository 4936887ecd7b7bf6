#pragma once
#include "framework/SimpleSingleton.h"

/// Owns the boards, cells, pieces, layers and pop groups of the running level, so that they can hold plain pointers to
/// each other. Destroy() ends them all: every `Ref` to them becomes null immediately, and their memory is freed in the
/// next frame.
class LevelStore : public SimpleSingleton<LevelStore> {
 public:
  template <class T, class... A>
  static T* Make(A&&... arguments) {
    auto made = std::make_unique<T>(std::forward<A>(arguments)...);
    T* thing = made.get();
    Instance()->_objects.push_back(std::move(made));
    return thing;
  }
  /// Returns the level's only instance of T, and creates it on first use. Use this for state that must not carry over
  /// to the next level.
  template <class T>
  static T& Of() {
    static Ref<T> one;
    if (!one) [[unlikely]]
      one = Make<T>();
    return *one;
  }
  /// Frees one object before the level ends. Nothing may point to the object any more.
  static void Discard(const Tracked* thing);
  void Destroy() override;

 private:
  std::vector<std::unique_ptr<Tracked>> _objects;
};
