#include "content/ContentCheck.h"

#include "content/SplitPackManager.h"
#include "content/updates/HotUpdateManager.h"
#include "content/updates/InstalledPatches.h"
#include "engine/core/objects/Scenes.h"
#include "engine/core/time/Workers.h"

namespace {

constexpr float SecondsToSettle = 20;  // the home reads files of its own when it begins

}  // namespace

Routine ContentCheck::AtHome() {
  co_await Until([] { return Scenes::Active() == "ConstructGame"; });
  co_await Seconds(SecondsToSettle);
  co_await Until([] { return !MarlowFramework::HotUpdateManager::IsInstanceExist(); });  // a late one writes there
  co_await SplitPackManager::Instance()->FindDamage();
  co_await Workers::Run(&InstalledPatches::FindDamage);
}
