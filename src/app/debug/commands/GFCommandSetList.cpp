#include "app/debug/commands/GFCommandSetList.h"

#include "app/debug/commands/GFSubCommandList.h"
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "framework/MarlowEventManager.h"

void GFCommandSetList::OnWake() {
  MarlowFramework::MarlowEventManager::Listen(this, &GFCommandSetList::GFEventHandler);
}

void GFCommandSetList::FillRows(Ref<SceneObject> group, std::string_view textChild,
                                const std::vector<std::string>& names) {
  const int count = static_cast<int>(names.size());
  while (group->ChildCount() <= count) group->Child(group->ChildCount() - 1)->Copy(group);
  for (int at = 1; at < group->ChildCount(); ++at) {
    const Ref<SceneObject> row = group->Child(at);
    row->Child(textChild)->Get<TextGraphic>()->SetText(at <= count ? names[at - 1] : "");
    // Hide rows without a name. Otherwise a short list that replaces a long one could be scrolled to empty rows.
    row->SetActive(at <= count);
  }
}

void GFCommandSetList::ResetButtonList() { FillRows(ItemGroup, "Text", GFManager->GetCommandSetNames()); }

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
  event.RaiseForNextPage();
}
