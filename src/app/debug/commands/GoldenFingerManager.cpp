#include "app/debug/commands/GoldenFingerManager.h"

#include "app/debug/commands/GFCommandSetList.h"
#include "app/debug/commands/GFSubCommandList.h"
#include "app/debug/commands/ValueRestrictions.h"
#include "engine/files/text/Text.h"
#include "framework/MarlowEventManager.h"

using MarlowFramework::MarlowEventManager;

namespace {

template <class T>
std::vector<std::string> NamesOf(const std::vector<T>& list) {
  std::vector<std::string> names;
  for (const T& one : list) names.push_back(one.name);
  return names;
}

template <class T>
T* Named(std::vector<T>& list, const std::string& name) {
  auto found = std::ranges::find(list, name, &T::name);
  return found == list.end() ? nullptr : &*found;
}

}  // namespace

std::string GoldenFingerManager::ParameterInfo::ToString() const {
  switch (paramType) {
    case ParamType::Long:
      return ToText(valueLong);
    case ParamType::Double:
      return ToText(valueDouble);
    case ParamType::String:
      return valueString;
    case ParamType::DateTime:
      return valueDateTime;
    case ParamType::Bool:
      break;
  }
  Ref<GFBoolDefinition> names = valueRestriction ? valueRestriction->Get<GFBoolDefinition>() : nullptr;
  return names ? (valueBool ? names->trueName : names->falseName) : ToText(valueBool);
}

auto GoldenFingerManager::GoldenFingerEvent::T(OperationType operationType) -> GoldenFingerEvent& {
  oType = operationType;
  return *this;
}

auto GoldenFingerManager::GoldenFingerEvent::V(std::vector<std::string> list) -> GoldenFingerEvent& {
  values = std::move(list);
  return *this;
}

void GoldenFingerManager::GoldenFingerEvent::RaiseForNextPage() const {
  if (values.size() < 2) return;
  GoldenFingerEvent next;
  next.T(static_cast<OperationType>(static_cast<int>(oType) + 1)).V({values.begin() + 1, values.end()});
  MarlowEventManager::instance()->Raise(next);
}

void GoldenFingerManager::OnWake() {
  Object()->KeepAcrossScenes();
  MarlowEventManager::Listen(this, &GoldenFingerManager::GFEventHandler);
}

void GoldenFingerManager::GFEventHandler(const GoldenFingerEvent& event) {
  if (event.oType != GoldenFingerEvent::OperationType::OpenMainPanel) return;
  ShowMainPanel();
  event.RaiseForNextPage();
}

// ---- Search functions.

std::vector<std::string> GoldenFingerManager::GetCommandSetNames() const { return NamesOf(GoldenFingerHandlers); }

auto GoldenFingerManager::GetHandlerSetInfo(const std::string& name) -> HandlerSetInfo* {
  return Named(GoldenFingerHandlers, name);
}

std::vector<std::string> GoldenFingerManager::GetSubCommandNames(const HandlerSetInfo& set) {
  return NamesOf(set.Handlers);
}

auto GoldenFingerManager::GetHandlerInfo(HandlerSetInfo& set, const std::string& name) -> HandlerInfo* {
  return Named(set.Handlers, name);
}

std::vector<std::string> GoldenFingerManager::GetParameterNames(const HandlerInfo& command) {
  return NamesOf(command.Params);
}

auto GoldenFingerManager::GetParameterInfo(HandlerInfo& command, const std::string& name) -> ParameterInfo* {
  return Named(command.Params, name);
}

auto GoldenFingerManager::ChosenSet() -> HandlerSetInfo* {
  return GetHandlerSetInfo(CommandSetList->CurrentCommandSet);
}

auto GoldenFingerManager::ChosenCommand() -> HandlerInfo* {
  HandlerSetInfo* set = ChosenSet();
  return set ? GetHandlerInfo(*set, SubCommandList->CurrentCommand) : nullptr;
}

// ---- The panel.

void GoldenFingerManager::ShowMainPanel() { MainPanel->SetActive(true); }

void GoldenFingerManager::OnExitButtonClicked() { MainPanel->SetActive(false); }

void GoldenFingerManager::OnApplyButtonClicked() {
  HandlerInfo* command = ChosenCommand();
  if (!command) return;
  CurrentHandlerInfo = command;
  // Don't catch exceptions of the individual calls here. If a call fails, the panel must stay open.
  for (const AuthoredCall& call : command->Handler.Calls) Call(call.Target, call.Operation, call.Value);
  MainPanel->SetActive(false);
}
