#include "content/packs/SplitPackController.h"

#include "content/SplitPackManager.h"
#include "home/scene/UpdateManager.h"

void SplitPackController::StartDownloadInLoading() {
  SplitPackManager::IsEnable = false;
  _sounds = UpdateManager::Instance()->StartRoutine(SplitPackManager::Instance()->DoWwiseAfterSplitPackDone());
}
