#include "ui/panels/PanelTips.h"

#include "content/scripts/LuaManager.h"
#include "ui/TranslateManager.h"

void PanelTips::Open(const TipTexts& words) {
  ScriptTable data = Tessel::Lua::LuaManager::NewTable();
  auto say = [&](const char* key, const std::string& text) {
    if (!text.empty()) data.Set(key, TranslateManager::Instance()->Translate(text));
  };
  auto answer = [&](const char* key, const Callback<void()>& f) {
    if (f) data.Set(key, f);
  };
  say("content", words.content);
  say("TextOk", words.ok);
  say("TextCancel", words.cancel);
  if (!words.mood.empty()) data.Set("mood", words.mood);
  answer("onOk", words.onOk);
  answer("onCancel", words.onCancel);
  answer("onClose", words.onClose);
  Tessel::Lua::LuaManager::OpenLuaPanel("PanelTips", data);
}
