#include "home/story/actions/FacilityActions.h"

#include "framework/MarlowEventManager.h"
#include "framework/timers/TimerUtility.h"
#include "home/progress/RepairManager.h"
#include "home/progress/panels/PanelDecorateSelect.h"
#include "home/scene/effects/ConstructFxEditor.h"
#include "home/scene/facilities/ModelShadowControl.h"

void FacilityPlayAnimation::Enter() {
  _facility = EnsureFacility(FacilityGUID);
  if (_facility) TriggeredAction::Enter();
  FinishIf(!_facility || IsFastFinish);
}

void FacilityPlayAnimation::DoAction() {
  if (!_facility) return;
  TimerUtility::Instance()->AddDelay(
      "FacilityPlayAnimation_" + NewGuid(), Delay,
      [facility = _facility, animation = AnimationName, loop = LoopOption, skin = SkinName] {
        facility->PlayAnimation(animation, false, loop, skin);
      },
      _facility->Object());
}

void FacilityPlayAnimation::Step() {
  FinishIf(!_facility || !_facility->IsPlayingAnimation(AnimationName) || _facility->IsAnimationLooping());
}

void FacilityVisible::Enter() {
  _changed.clear();
  auto note = [this](const std::string& guid) {
    if (Ref<FacilityBase> facility = EnsureFacility(guid)) _changed.push_back({facility, facility->IsVisible()});
  };
  note(FacilityGUID);
  std::ranges::for_each(FacilityGUIDArray, note);
  for (const Changed& changed : _changed) changed.facility->SetVisible(IsVisible);
  if (IsRevertOnInterrupt) WatchScreenplayEnd();
  FinishIf(IsFastFinish);
}

void FacilityVisible::Step() {
  FinishIf(std::ranges::all_of(_changed, [](const Changed& changed) {
    if (!changed.facility || changed.facility->IsVisible() == changed.wasVisible) return true;  // no fade to wait for
    return changed.facility->DrawObjAlpha() == (changed.facility->IsVisible() ? 1 : 0);
  }));
}

void FacilityVisible::OnScreenplayEnd(bool isInterrupt) {
  if (!isInterrupt) return;
  for (const Changed& changed : _changed)
    if (changed.facility) changed.facility->SetVisible(changed.wasVisible, true);
}

void FacilitySetNew::Enter() {
  for (const std::string& guid : FacilityGUIDArray) {
    const Ref<FacilityBase> facility = EnsureFacility(guid);
    if (!facility) continue;
    if (!ForceStyle.empty()) facility->SetDrawIndex(ForceStyle);
    facility->SetAsNew();
  }
  Finish();
}

void FacilitySetTrash::Enter() {
  for (const std::string& guid : FacilityGUIDArray)
    if (Ref<FacilityBase> facility = EnsureFacility(guid)) facility->SetAsTrash();
  Finish();
}

void FacilityConstructFx::Enter() {
  const Ref<FacilityBase> facility = EnsureFacility(FacilityGUID);
  if (!facility) return WarnAndFinish("facility", FacilityGUID);
  facility->ShowConstructFx(FxName, 0, {}, 0, false, Finisher());
  FinishIf(IsFastFinish);
}

void RepairSelect::Enter() {
  const Ref<FacilityBase> facility =
      TargetFacilityArray.empty() ? nullptr : EnsureFacility(TargetFacilityArray.front());
  if (!facility) return Finish();
  if (!facility->IsRepairable()) return WarnAndFinish("repair", TargetFacilityArray.front());
  std::vector<Ref<FacilityBase>> extras;
  for (size_t at = 1; at < TargetFacilityArray.size(); ++at)
    if (Ref<FacilityBase> extra = EnsureFacility(TargetFacilityArray[at])) extras.push_back(extra);
  PanelDecorateSelect::IsExecuteQuestLua = IsExecuteQuestLua;
  facility->TriggerRepairSelect(Controller()->PrefabName, extras, [finish = Finisher()](bool) { finish(); });
  WatchScreenplayEnd();
}

void RepairSelect::OnScreenplayEnd(bool) { RepairManager::Instance()->CloseRepair(); }

void RepairConstructFx::Enter() {
  const Ref<FacilityBase> facility = EnsureFacility(FacilityOverwriteRef);
  const std::string styled = facility ? FxNameOverwriteDict.Get(facility->CurrentSelect()) : "";
  const std::string& name = styled.empty() ? FxName : styled;
  const auto sets = ConstructFxEditor::Instance();
  if (!sets->GetConstruntFxSet(name)) return WarnAndFinish("set of effects", name);
  sets->ShowFx(name, Finisher());
  FinishIf(IsFastFinish);
}

void ActorModelShadow::Enter() {
  ModelShadowControl::ShadowControlEvent e;
  e.ModelName = ModelName;
  e.IsVisible = IsVisible;
  e.FadeDuration = FadeDuration;
  MarlowFramework::MarlowEventManager::instance()->Raise(e);
  Finish();
}
