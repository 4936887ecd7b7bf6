#include "framework/SimpleSingleton.h"

#include "engine/core/Application.h"

namespace {

struct Managers {
  ~Managers() {
    while (!live.empty()) live.pop_back();  // the newest first
  }
  std::vector<std::unique_ptr<Tracked>> live, destroyed;
};

/// A step of the frame holds them, and so they end with the application.
std::shared_ptr<Managers> Current() {
  static std::weak_ptr<Managers> running;
  std::shared_ptr<Managers> managers = running.lock();
  if (managers) return managers;
  running = managers = std::make_shared<Managers>();
  Application::AddStep(FramePhase::Destructions, "destroyed managers", [managers] {
    auto leaving = std::exchange(managers->destroyed, {});  // one may destroy others on its way out
  });
  return managers;
}

}  // namespace

void PlainManagers::Keep(std::unique_ptr<Tracked> manager) { Current()->live.push_back(std::move(manager)); }

void PlainManagers::Destroy(Tracked* manager) {
  auto managers = Current();
  auto found =
      std::find_if(managers->live.begin(), managers->live.end(), [&](auto& one) { return one.get() == manager; });
  if (found == managers->live.end()) return;
  manager->Forget();  // its listeners hear nothing more, though another may be made in this very frame
  managers->destroyed.push_back(std::move(*found));
  managers->live.erase(found);
}
