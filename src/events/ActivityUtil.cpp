#include "events/ActivityUtil.h"

#include "content/scripts/LuaManager.h"
#include "engine/ui/Pointers.h"
#include "player/UserInfoManager.h"
#include "ui/panels/PopPanelCSDefine.h"

void ActivityUtil::TryOpenStartLevel() {
  const bool hasLife = Tessel::Construct::UserInfoManager::Instance()->HasLife();
  Tessel::Lua::LuaManager::OpenLuaPanel(hasLife ? PopPanelCSDefine::PStartLevel : PopPanelCSDefine::PLifeBuy);
}

bool ActivityUtil::IsPointerOverGameObject() {
  return Pointers::Held() && !Pointers::Hits(Pointers::Position()).empty();
}
