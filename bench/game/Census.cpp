#include "Probes.h"
#include "framework/MarlowEventManager.h"

int TrackedThings() { return static_cast<int>(Tracked::_live.size() - Tracked::_free.size()) - 1; }

int BusListeners() {
  size_t count = 0;
  for (const auto& [topic, list] : MarlowFramework::MarlowEventManager::instance()->delegates) count += list->Count();
  return static_cast<int>(count);
}
