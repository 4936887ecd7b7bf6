#include "services/FabricInit.h"

#include "services/FabricManager.h"

namespace Fabric::Internal {

void FabricInit::OnWake() { FabricManager::Instance()->Init(); }

}  // namespace Fabric::Internal
