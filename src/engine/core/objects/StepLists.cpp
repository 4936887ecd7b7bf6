#include "engine/core/objects/StepLists.h"

#include <bit>

#include "engine/core/objects/ComponentClass.h"
#include "engine/core/objects/Life.h"

namespace engine {
namespace {

constexpr uint16_t AllFrameSteps = StepFixed | StepFrame | StepLateFrame | StepGui;

struct Entry {
  int order;             // FrameOrder of the class
  int id;                // newer components have higher ids
  Component* component;  // null if the component has left the list
  bool operator<(const Entry& other) const { return std::tie(order, id) < std::tie(other.order, other.id); }
};
Entry EntryOf(Component& component, const ComponentClass& type) {
  return {type.FrameOrder(), component.Id(), &component};
}

/// The components that get one kind of frame step.
struct StepList {
  Steps step;
  std::vector<Entry> entries;
  bool gaps = false;

  void Remove(const Entry& entry) {
    auto found = std::lower_bound(entries.begin(), entries.end(), entry);
    if (found == entries.end() || found->component != entry.component) return;
    found->component = nullptr;  // set to null instead of erased, because Run() may be looping over the list
    gaps = true;
  }
  void CloseGaps() {
    if (std::exchange(gaps, false)) std::erase_if(entries, [](const Entry& entry) { return !entry.component; });
  }
  /// Merges a sorted list into `entries`. Starts at the end, so that no temporary list is needed.
  void Merge(const std::vector<Entry>& joining) {
    size_t old = entries.size(), left = joining.size();
    entries.resize(old + left);
    while (left > 0) {
      bool fromOld = old > 0 && joining[left - 1] < entries[old - 1];
      entries[old + left - 1] = fromOld ? entries[old - 1] : joining[left - 1];
      --(fromOld ? old : left);
    }
  }
};

StepList lists[] = {{StepFixed}, {StepFrame}, {StepLateFrame}, {StepGui}};
std::vector<Entry> joining;    // components that get frame steps from the next call of StartNewComponents() on
std::vector<Entry> beginning;  // components whose OnFirstFrame() is being called
std::vector<Entry> taken;

}  // namespace

void StepLists::Join(Component& component) {
  uint16_t wanted = component._hadFirstFrame ? AllFrameSteps : AllFrameSteps | StepFirstFrame;
  if (component._stepping != Component::Stepping::Off || !(component._class->StepMask() & wanted)) return;
  component._stepping = Component::Stepping::Joining;
  joining.push_back(EntryOf(component, *component._class));
}

void StepLists::Leave(Component& component) {
  if (component._stepping != Component::Stepping::On) return;
  component._stepping = Component::Stepping::Off;
  for (StepList& list : lists)
    if (component._class->StepMask() & list.step) list.Remove(EntryOf(component, *component._class));
}

void StepLists::StartNewComponents() {
  while (!joining.empty()) {
    beginning.swap(joining);
    std::sort(beginning.begin(), beginning.end());
    for (const Entry& entry : beginning) {
      Component& component = *entry.component;
      const bool joins = component._stage == Component::Stage::Active && component.HasActiveObject();
      component._stepping = joins ? Component::Stepping::On : Component::Stepping::Off;
      if (joins && !std::exchange(component._hadFirstFrame, true)) component.Run(StepFirstFrame);
    }
    for (StepList& list : lists) {
      taken.clear();
      for (const Entry& entry : beginning)
        if (entry.component->_stepping == Component::Stepping::On && entry.component->_class->StepMask() & list.step)
          taken.push_back(entry);
      list.CloseGaps();
      list.Merge(taken);
    }
    beginning.clear();
  }
}

void StepLists::Run(Steps step) {
  for (StepList& list : lists) {
    if (list.step != step) continue;
    for (size_t at = 0; at < list.entries.size(); ++at)
      if (Component* component = list.entries[at].component) component->Run(step);
  }
}

void StepLists::RemoveDestroyed() {
  std::erase_if(joining, [](const Entry& entry) { return entry.component->_object->_onDestroyedCalled; });
}

}  // namespace engine
