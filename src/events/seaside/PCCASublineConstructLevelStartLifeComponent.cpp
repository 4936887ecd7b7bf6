#include "events/seaside/PCCASublineConstructLevelStartLifeComponent.h"

#include "content/scripts/LuaManager.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityUtil.h"
#include "events/seaside/SublineConstructAct.h"
#include "ui/panels/PanelPart.h"

using Tessel::Lua::LuaManager;

void PCCASublineConstructLevelStartLifeComponent::Init() {
  StartLevelComponent::Init();
  if (ComponentData) PanelPart::Show(LifeCountCountText, ComponentData->LifeCount);
  _initialPosition = Object()->GetTransform()->LocalPosition();
  Hide();
  SlideIn();
}

void PCCASublineConstructLevelStartLifeComponent::PlayAnim(const std::string& state) {
  if (state == "in") SlideIn();
  if (state == "out") Hide();
}

void PCCASublineConstructLevelStartLifeComponent::Hide() {
  tweens::StopOf(Object());
  Object()->GetTransform()->SetLocalPosition(_initialPosition + Vector3(0, MoveUpOffsetY, 0));
}

void PCCASublineConstructLevelStartLifeComponent::SlideIn() {
  tweens::StopOf(Object());
  tweens::MoveTo(Object(), _initialPosition, 0.5f, Space::Local);
}

void PCCASublineConstructLevelStartLifeComponent::OnClick() {
  const auto event = SublineConstructAct::Find(ComponentData ? ComponentData->ActId : "");
  const std::string panel = event ? event->Theme().GetLifeBuyPanel() : "";
  if (panel.empty()) return;
  ScriptTable data = LuaManager::NewTable();
  data.Set("fromStartLevel", true);
  data.Set(ActivityUtil::LuaTableActIdKey, event->ActivityId);
  LuaManager::OpenSubPopPanel(HostLuaTable, panel, data, true);
}
