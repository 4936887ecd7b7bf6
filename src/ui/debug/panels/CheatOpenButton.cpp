#include "ui/debug/panels/CheatOpenButton.h"

#include "engine/ui/Control.h"
#include "ui/debug/CheatManager.h"

void CheatOpenButton::OnFirstFrame() {
  Object()->Get<Button>()->Clicked.Add([] { CheatManager::Instance()->ShowMainWindow(); });
}
