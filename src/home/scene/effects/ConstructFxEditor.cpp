#include "home/scene/effects/ConstructFxEditor.h"

#include "config/ConfManager.h"
#include "config/sheets/home/RepairBaseInfoExSheet.h"
#include "content/GameAssetManager.h"
#include "home/progress/RepairManager.h"
#include "home/scene/ConstructManager.h"
#include "home/scene/effects/DroneController.h"
#include "home/scene/effects/FxManager.h"
#include "home/scene/facilities/FacilityBase.h"

void ConstructFxEditor::LoadConstructFxSetData() {
  ConstructFxList.clear();
  if (auto data = GameAssetManager::Instance()->LoadAsset<ConstructFxSetData>(PersistentPath))
    ConstructFxList = data->ConstructFxList;
  for (const Shared<ConstructFxSet>& set : ConstructFxList) {
    _nameToFx.Set(set->Name, set);
    for (const Shared<ConstructFx>& fx : set->FxList) _facToFx.Add(fx->FacilityID, set->Name);
  }
}

Shared<ConstructFxSet> ConstructFxEditor::GetConstruntFxSet(const std::string& name) const {
  return name.empty() ? nullptr : _nameToFx.Get(name);
}

void ConstructFxEditor::ShowFx(const std::string& name, Callback<void()> OnFxComplete) {
  Shared<ConstructFxSet> set = GetConstruntFxSet(name);
  if (!set) return;
  if (ConsumeDroneDelivery() && !FxManager::IsEndingConstructEffects())
    ShowFxAfterDrone(set, std::move(OnFxComplete));
  else
    set->ShowConstructFx(std::move(OnFxComplete));
}

void ConstructFxEditor::DebugShowFacilityFx(Ref<FacilityBase> fac) { ShowFx(_facToFx.Get(fac->FacilityFullGUID())); }

// ---- The drone that delivers decorations.

bool ConstructFxEditor::ConsumeDroneDelivery() {
  Ref<RepairManager> repairs = RepairManager::Instance();
  if (repairs->CurrentRepairName.empty()) return false;
  const std::string repair = std::exchange(repairs->CurrentRepairName, "");
  const std::string style = std::exchange(repairs->CurrentSelectStyle, "");
  auto rows = ConfManager::Instance()->LoadRepairBaseInfoExSheet()->GetRepairBaseInfoExDataList(repair);
  if (!rows || rows->empty()) return false;
  auto chosen = std::ranges::find_if(*rows, [&](const auto& row) { return row->DecStyle == style; });
  return (chosen == rows->end() ? rows->front() : *chosen)->RepairPackage3D;
}

void ConstructFxEditor::ShowFxAfterDrone(Shared<ConstructFxSet> set, Callback<void()> onFxComplete) {
  Asset<SceneObject> prefab = GameAssetManager::LoadPrefab(DronePath);
  Ref<Camera> camera = ConstructManager::Instance()->GameCamera();
  if (!prefab || !camera || !prefab->FindInTree<DroneController>()) return onFxComplete();
  std::erase(_drones, nullptr);
  Ref<DroneController> drone = _drones.emplace_back(prefab->Copy(camera->Object())->FindInTree<DroneController>());
  set->SetFacilityVisibility(false);
  drone->ShowAction("fly", [set, onFxComplete] {
    set->SetFacilityVisibility(true);
    set->ShowConstructFx(onFxComplete);
  });
}

void ConstructFxEditor::FinishDroneFlights() {
  for (const Ref<DroneController>& drone : std::exchange(_drones, {}))
    if (drone) drone->PlayEnd(0);
}

// ---- Editing the sets of construct effects.

void ConstructFxEditor::AddConstructFxSet() {
  ConstructFxSet& set = *ConstructFxList.emplace_back(std::make_shared<ConstructFxSet>());
  set.Name = NewGuid();
  set.IsFoldOut = true;
}

void ConstructFxEditor::RemoveConstructFxSet(Shared<ConstructFxSet> fxSet) { std::erase(ConstructFxList, fxSet); }

Asset<ConstructFxSetData> ConstructFxEditor::SaveConstructFxSetData() const {
  auto data = Asset<ConstructFxSetData>::Make();
  data->ConstructFxList = ConstructFxList;
  return data;
}
