#pragma once
#include "framework/SimpleSingleton.h"

/// Owns the boards, cells, pieces, layers and pop groups of the running level, so that they can point at each other
/// freely. Destroy ends them all: their handles read as none at once, their memory goes with the next frame.
class LevelStore : public SimpleSingleton<LevelStore> {
 public:
  template <class T, class... A>
  static T* Make(A&&... arguments) {
    auto made = std::make_unique<T>(std::forward<A>(arguments)...);
    T* thing = made.get();
    Instance()->_things.push_back(std::move(made));
    return thing;
  }
  /// The level's one T, made at the first question: the place for what the next level must not see.
  template <class T>
  static T& Of() {
    static Ref<T> one;
    if (!one) [[unlikely]]
      one = Make<T>();
    return *one;
  }
  /// Frees something made a moment ago that nothing points to, such as a pop group that found no match.
  static void Discard(const Tracked* thing);
  void Destroy() override;

 private:
  std::vector<std::unique_ptr<Tracked>> _things;
};
