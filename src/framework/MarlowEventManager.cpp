#include "framework/MarlowEventManager.h"

namespace MarlowFramework {

void MarlowEventManager::Raise(const MarlowGameEvent& e) { RaiseAs(&typeid(e), e); }

void MarlowEventManager::Clear() { delegates.Clear(); }

void MarlowEventManager::RaiseAs(Topic topic, const MarlowGameEvent& e) {
  if (auto* found = delegates.Find(topic)) {
    auto list = *found;  // a listener may subscribe or leave meanwhile
    list->Raise(e);
  }
}

}  // namespace MarlowFramework
