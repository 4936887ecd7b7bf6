#include "framework/MarlowEventManager.h"

namespace MarlowFramework {

void MarlowEventManager::Raise(const MarlowGameEvent& e) { RaiseAs(&typeid(e), e); }

void MarlowEventManager::Clear() { delegates.Clear(); }

void MarlowEventManager::RaiseAs(Topic topic, const MarlowGameEvent& e) {
  if (auto* found = delegates.Find(topic)) {
    auto list = *found;  // keeps the list alive: a listener may subscribe or unsubscribe during the call
    list->Raise(e);
  }
}

}  // namespace MarlowFramework
