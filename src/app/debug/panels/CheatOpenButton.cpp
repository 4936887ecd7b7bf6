#include "app/debug/panels/CheatOpenButton.h"

#include "app/debug/CheatManager.h"
#include "engine/ui/Control.h"

void CheatOpenButton::OnFirstFrame() {
  Object()->Get<Button>()->Clicked.Add([] { CheatManager::Instance()->ShowMainWindow(); });
}
