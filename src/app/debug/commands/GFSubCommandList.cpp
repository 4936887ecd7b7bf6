#include "app/debug/commands/GFSubCommandList.h"

#include "app/debug/commands/GFCommandSetList.h"
#include "app/debug/commands/GFParamToggleGroup.h"
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "framework/MarlowEventManager.h"

void GFSubCommandList::OnWake() {
  MarlowFramework::MarlowEventManager::Listen(this, &GFSubCommandList::GFEventHandler);
}

void GFSubCommandList::ResetButtonList() {
  const GoldenFingerManager::HandlerSetInfo* set = GFManager->ChosenSet();
  if (!set) return;
  ItemGroup->Child(0)->Child("Text")->Get<TextGraphic>()->SetText(set->name);
  GFCommandSetList::FillRows(ItemGroup, "Text", GoldenFingerManager::GetSubCommandNames(*set));
}

void GFSubCommandList::OnButtonClicked(Ref<Button> button) {
  ChooseSubCommand(button->Object()->Child("Text")->Get<TextGraphic>()->Text());
}

void GFSubCommandList::ChooseSubCommand(const std::string& cmdName) {
  GoldenFingerManager::HandlerSetInfo* set = GFManager->ChosenSet();
  if (cmdName.empty() || !set || !GoldenFingerManager::GetHandlerInfo(*set, cmdName)) return;
  CurrentCommand = cmdName;
  GFManager->ParamToggleGroup->ResetToggleList();
}

void GFSubCommandList::OnBackButtonClicked() {
  Object()->SetActive(false);
  GFManager->CommandSetList->Object()->SetActive(true);
}

void GFSubCommandList::GFEventHandler(const GoldenFingerManager::GoldenFingerEvent& event) {
  if (event.oType != GoldenFingerManager::GoldenFingerEvent::OperationType::ChooseSubCommand || event.values.empty())
    return;
  ChooseSubCommand(event.values.front());
  event.RaiseForNextPage();
}
