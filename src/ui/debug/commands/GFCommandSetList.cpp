#include "ui/debug/commands/GFCommandSetList.h"

#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "framework/MarlowEventManager.h"
#include "ui/debug/commands/GFSubCommandList.h"

void GFCommandSetList::OnWake() {
  MarlowFramework::MarlowEventManager::Listen(this, &GFCommandSetList::GFEventHandler);
}

void GFCommandSetList::Name(Ref<SceneObject> group, std::string_view label, const std::vector<std::string>& names) {
  while (group->ChildCount() <= static_cast<int>(names.size())) group->Child(group->ChildCount() - 1)->Copy(group);
  for (int at = 1; at < group->ChildCount(); ++at)
    group->Child(at)->Child(label)->Get<TextGraphic>()->SetText(at <= static_cast<int>(names.size()) ? names[at - 1]
                                                                                                     : "");
}

void GFCommandSetList::ResetButtonList() { Name(ItemGroup, "Text", GFManager->GetCommandSetNames()); }

void GFCommandSetList::OnButtonClicked(Ref<Button> button) {
  ChooseCommandSet(button->Object()->Child("Text")->Get<TextGraphic>()->Text());
}

void GFCommandSetList::ChooseCommandSet(const std::string& cmdSetName) {
  if (cmdSetName.empty() || !GFManager->GetHandlerSetInfo(cmdSetName)) return;
  CurrentCommandSet = cmdSetName;
  Object()->SetActive(false);
  GFManager->SubCommandList->Object()->SetActive(true);
  GFManager->SubCommandList->ResetButtonList();
}

void GFCommandSetList::GFEventHandler(const GoldenFingerManager::GoldenFingerEvent& event) {
  if (event.oType != GoldenFingerManager::GoldenFingerEvent::OperationType::ChooseCommandSet || event.values.empty())
    return;
  ChooseCommandSet(event.values.front());
  event.HandOn();
}
