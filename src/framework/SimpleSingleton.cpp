#include "framework/SimpleSingleton.h"

#include "engine/core/Application.h"

void DestroyedSingletons::Keep(std::unique_ptr<Tracked> manager) {
  static auto& kept = *new std::vector<std::unique_ptr<Tracked>>;  // never freed on the way out, when nothing is posted
  kept.push_back(std::move(manager));
  Application::Post([] { auto gone = std::exchange(kept, {}); });
}
