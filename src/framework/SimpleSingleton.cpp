#include "framework/SimpleSingleton.h"

#include "engine/core/Application.h"

namespace {

struct Managers {
  ~Managers() {
    while (!live.empty()) live.pop_back();  // in reverse order of creation
  }
  std::vector<std::unique_ptr<Tracked>> live, destroyed;
};

/// Returns the managers of the running application. A step of the frame loop owns them, so they are destroyed when the
/// application ends.
std::shared_ptr<Managers> Current() {
  static std::weak_ptr<Managers> running;
  std::shared_ptr<Managers> managers = running.lock();
  if (managers) return managers;
  running = managers = std::make_shared<Managers>();
  Application::AddStep(FramePhase::Destructions, "destroyed managers", [managers] {
    auto leaving = std::exchange(managers->destroyed, {});  // moved out first: a destructor may destroy other managers
  });
  return managers;
}

}  // namespace

void SimpleSingletons::Add(std::unique_ptr<Tracked> manager) { Current()->live.push_back(std::move(manager)); }

void SimpleSingletons::Destroy(Tracked* manager) {
  auto managers = Current();
  auto found =
      std::find_if(managers->live.begin(), managers->live.end(), [&](auto& one) { return one.get() == manager; });
  if (found == managers->live.end()) return;
  manager->MarkDestroyed();  // disables its event listeners now, because a new instance may be created in this frame
  managers->destroyed.push_back(std::move(*found));
  managers->live.erase(found);
}
