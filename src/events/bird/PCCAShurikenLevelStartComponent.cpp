#include "events/bird/PCCAShurikenLevelStartComponent.h"

#include "engine/files/text/Text.h"
#include "engine/motion/skeletons/SkeletonImage.h"
#include "events/ActivityManager.h"
#include "ui/panels/PopPanelCSDefine.h"

PCCAShurikenLevelStartComponent::PCCAShurikenLevelStartComponent()
    : EventPendant(ActivityManager::Shuriken, PopPanelCSDefine::PShurikenMain) {}

void PCCAShurikenLevelStartComponent::Init() {
  EventPendant::Init();
  if (ShurikenStateSpine) ShurikenStateSpine->Initialise(false);
  SetShurikenShowState(ComponentData ? ComponentData->LastRenderStage : 0);
}

void PCCAShurikenLevelStartComponent::PlayAnim(const std::string& state) {
  EventPendant::PlayAnim(state);
  if (state == "in") OnAnimIn();
}

void PCCAShurikenLevelStartComponent::OnAnimIn() {
  if (ComponentData) SetShurikenShowStateTo(ComponentData->LastRenderStage, ComponentData->CurrentStage);
}

void PCCAShurikenLevelStartComponent::OnSettleAnim(Ref<Transform>) { OnAnimIn(); }

void PCCAShurikenLevelStartComponent::SetShurikenShowState(int level) {
  if (ShurikenStateSpine) ShurikenStateSpine->Play(ToText(level), true);
}

void PCCAShurikenLevelStartComponent::SetShurikenShowStateTo(int from, int to) {
  if (!ShurikenStateSpine || from == to) return;
  const auto way = ShurikenStateSpine->Play(Format("{0}_{1}", from, to), false);
  if (way) way->WhenComplete([bird = this, to] { bird->SetShurikenShowState(to); });
}
