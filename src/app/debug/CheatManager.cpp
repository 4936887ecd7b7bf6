#include "app/debug/CheatManager.h"

Ref<CheatTask> CheatManager::AddTask(const std::string& windowName, const std::string& title) {
  return GetWindow(windowName)->AddTask(title);
}

Ref<CheatWindow> CheatManager::GetWindow(const std::string& windowName) {
  std::unique_ptr<CheatWindow>& window = _windowDict[windowName];
  if (!window) window = std::make_unique<CheatWindow>(windowName);
  return window.get();
}

void CheatManager::ShowWindow(const std::string&) {}

void CheatManager::CloseWindow(const std::string& windowName) {
  const Ref<SceneObject>* panel = _windowPanelDict.Find(windowName);
  if (!panel) return;
  if (*panel) (*panel)->Destroy();
  _windowPanelDict.Remove(windowName);
}
