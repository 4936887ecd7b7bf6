#include "puzzle/play/panels/LevelPanelQueue.h"

#include "content/scripts/LuaManager.h"

using Tessel::Lua::LuaManager;

void LevelPanelQueue::Request(const std::string& panel, Shared<LevelPanelData> data) {
  if (!panel.empty()) _list.Set(panel, std::move(data));
}

void LevelPanelQueue::Clear() { _list.Clear(); }

void LevelPanelQueue::Restart() {
  _queue.Clear();
  for (const auto& [panel, data] : _list) _queue.Enqueue(panel);
}

bool LevelPanelQueue::OpenNext() {
  while (!_queue.Empty()) {
    std::string panel = _queue.Dequeue();
    Shared<LevelPanelData> data = _list.Get(panel);
    if (!data) continue;
    if (_forgetsOpened) _list.Remove(panel);
    ScriptTable table = LuaManager::NewTable();
    table.Set(_key, data);
    if (LuaManager::OpenLuaPanel(panel, table)) return true;
    // Continue with the next panel, because only a panel that has opened can open its successor.
    Log::Error("[LevelPanelQueue] {0} cannot be opened", panel);
  }
  return false;
}
