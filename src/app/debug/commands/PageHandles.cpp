#include "app/debug/commands/PageHandles.h"

#include "app/debug/commands/GFCommandSetList.h"
#include "app/debug/commands/GFParamToggleGroup.h"
#include "app/debug/commands/GFSubCommandList.h"
#include "engine/ui/Toggle.h"

void GFButtonCommandSetHandle::OnButtonClicked() { CommandSetList->OnButtonClicked(Object()->Get<Button>()); }

void GFButtonSubCommandHandle::OnButtonClicked() { SubCommandList->OnButtonClicked(Object()->Get<Button>()); }

void GFToggleParamHandle::OnToggleStateChanged(bool check) {
  if (check) ParamToggleGroup->OnToggleChosen(Object()->Get<Toggle>());
}
