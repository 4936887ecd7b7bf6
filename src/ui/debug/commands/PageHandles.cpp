#include "ui/debug/commands/PageHandles.h"

#include "engine/ui/Toggle.h"
#include "ui/debug/commands/GFCommandSetList.h"
#include "ui/debug/commands/GFParamToggleGroup.h"
#include "ui/debug/commands/GFSubCommandList.h"

void GFButtonCommandSetHandle::OnButtonClicked() { CommandSetList->OnButtonClicked(Object()->Get<Button>()); }

void GFButtonSubCommandHandle::OnButtonClicked() { SubCommandList->OnButtonClicked(Object()->Get<Button>()); }

void GFToggleParamHandle::OnToggleStateChanged(bool check) {
  if (check) ParamToggleGroup->OnToggleChosen(Object()->Get<Toggle>());
}
