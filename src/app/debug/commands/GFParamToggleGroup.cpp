#include "app/debug/commands/GFParamToggleGroup.h"

#include "app/debug/commands/GFCommandSetList.h"
#include "app/debug/commands/GFParameterEditControl.h"
#include "engine/ui/TextGraphic.h"
#include "engine/ui/Toggle.h"
#include "framework/MarlowEventManager.h"

void GFParamToggleGroup::OnWake() {
  MarlowFramework::MarlowEventManager::Listen(this, &GFParamToggleGroup::GFEventHandler);
}

Ref<Toggle> GFParamToggleGroup::ToggleAt(int child) const { return Object()->Child(child)->Get<Toggle>(); }

void GFParamToggleGroup::OnFrame() {
  for (int at = 0; at < Object()->ChildCount(); ++at)
    if (Ref<Toggle> toggle = ToggleAt(at); toggle && toggle->On()) return OnToggleChosen(toggle);
}

void GFParamToggleGroup::ResetToggleList() {
  const GoldenFingerManager::HandlerInfo* command = GFManager->ChosenCommand();
  if (!command) return;
  Object()->Child(0)->Get<TextGraphic>()->SetText(command->name);
  std::vector<std::string> labels;
  for (const GoldenFingerManager::ParameterInfo& parameter : command->Params)
    labels.push_back(parameter.name + ": " + parameter.ToString());
  GFCommandSetList::FillRows(Object(), "Label", labels);
}

void GFParamToggleGroup::OnToggleChosen(Ref<Toggle> toggle) {
  for (int at = 0; at < Object()->ChildCount(); ++at)
    if (Ref<Toggle> one = ToggleAt(at)) one->SetOn(false);
  const std::string& label = toggle->Object()->Child("Label")->Get<TextGraphic>()->Text();
  if (const size_t end = label.find(':'); end != label.npos) EditParameter(label.substr(0, end));
}

void GFParamToggleGroup::EditParameter(const std::string& parName) {
  GoldenFingerManager::HandlerInfo* command = GFManager->ChosenCommand();
  GoldenFingerManager::ParameterInfo* info =
      command ? GoldenFingerManager::GetParameterInfo(*command, parName) : nullptr;
  if (info) GFManager->ParameterEditControl->ShowWithParameterInfo(*info);
}

void GFParamToggleGroup::GFEventHandler(const GoldenFingerManager::GoldenFingerEvent& event) {
  if (event.oType == GoldenFingerManager::GoldenFingerEvent::OperationType::EditParam && !event.values.empty())
    EditParameter(event.values.front());
}
