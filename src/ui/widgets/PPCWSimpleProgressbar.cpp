#include "ui/widgets/PPCWSimpleProgressbar.h"

#include "engine/ui/Rectangle.h"
#include "engine/ui/TextGraphic.h"
#include "ui/panels/PanelPart.h"

void PPCWSimpleProgressbarTarget::Init(int targetValue, float maxValue, Callback<float(float)> getXPosFunc) {
  PanelPart::Show(TargetNumText, targetValue);
  if (!NeedReLayoutPosition) return;
  const Ref<Rectangle> place = Rectangle::GetOrAddOn(*this);
  place->SetAnchoredPosition({getXPosFunc(targetValue / maxValue), place->AnchoredPosition().y});
}

void PPCWSimpleProgressbarTarget::SetState(bool targetState) {
  DoneGroup->SetActive(targetState);
  UndoneGroup->SetActive(!targetState);
}

void PPCWSimpleProgressbar::SetProgress(float percent) {
  BarRectTransform->SetSizeDelta({GetProgressWidth(percent), BarRectTransform->SizeDelta().y});
}

float PPCWSimpleProgressbar::GetProgressWidth(float percent) const {
  return std::lerp(MinWidth, MaxWidth, std::clamp(percent, 0.0f, 1.0f));
}

float PPCWSimpleProgressbar::GetProgressTargetXPos(float percent) const {
  return std::lerp(TargetsMinXPos, TargetsMaxXPos, std::clamp(percent, 0.0f, 1.0f));
}

void PPCWSimpleProgressbar::SetProgressText(const std::string& text) { ProgressText->SetText(text); }

void PPCWSimpleProgressbar::SetFixedTargets(const std::vector<bool>& targetStates,
                                            const std::vector<int>& targetStatesValue, int maxValue) {
  const size_t count = std::min({targetStates.size(), targetStatesValue.size(), Targets.size()});
  for (size_t at = 0; at < count; ++at) AddTarget(Targets[at], targetStates[at], targetStatesValue[at], maxValue);
}

void PPCWSimpleProgressbar::SetSpawnTargets(const std::vector<SpawnTarget>& targets, int maxValue) {
  for (const SpawnTarget& wanted : targets) {
    const auto target = TargetTemplate->Copy(TargetRoot->Object())->Get<PPCWSimpleProgressbarTarget>();
    AddTarget(target, wanted.state, wanted.value, maxValue);
    target->SetGraphic(wanted.graphic);
    target->SetOnClick(wanted.onClick);
  }
}

void PPCWSimpleProgressbar::AddTarget(Ref<PPCWSimpleProgressbarTarget> target, bool state, int value, int maxValue) {
  target->Init(value, static_cast<float>(maxValue), {this, &PPCWSimpleProgressbar::GetProgressTargetXPos});
  target->SetState(state);
  _progressbarTargets.push_back(target);
}
