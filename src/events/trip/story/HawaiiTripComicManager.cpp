#include "events/trip/story/HawaiiTripComicManager.h"

#include "content/scripts/LuaManager.h"

using Tessel::Lua::LuaManager;

void HawaiiTripComicManager::ShowComic(const std::string& comicId, Callback<void(const std::string&)> onFinish) {
  if (IsComicProcessing()) return onFinish(comicId);
  ScriptTable data = LuaManager::NewTable();
  data.Set("ComicId", comicId);
  data.Set("FromOtherScene", "HawaiiTrip");
  data.Set("OnFinish", Callback<void(const std::string&)>([this, onFinish](const std::string& finished) {
             _panel = nullptr;
             onFinish(finished);
           }));
  _comicId = comicId;
  _panel = LuaManager::OpenLuaPanel("PanelNewComic", data);
  if (!_panel) onFinish(comicId);
}
