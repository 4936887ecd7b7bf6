#include "content/ContentCheck.h"

#include "content/SplitPackManager.h"
#include "content/updates/HotUpdateManager.h"
#include "content/updates/InstalledPatches.h"
#include "engine/core/objects/Scenes.h"
#include "engine/core/time/Workers.h"

namespace {

constexpr float SecondsToSettle = 20;  // wait, because the home scene itself reads many files when it starts

}  // namespace

Routine ContentCheck::RunAtHome() {
  co_await Until([] { return Scenes::Active() == "ConstructGame"; });
  co_await Seconds(SecondsToSettle);
  // Wait until the content update has ended, because it changes the files that are checked here.
  co_await Until([] { return !MarlowFramework::HotUpdateManager::IsInstanceExist(); });
  co_await SplitPackManager::Instance()->RedownloadDamagedFiles();
  co_await Workers::Run(&InstalledPatches::MarkDamagedFiles);
}
