#include "home/story/screenplays/ScreenplayNeeds.h"

#include "config/ConfManager.h"
#include "config/sheets/home/PersonBaseInfoSheet.h"
#include "content/GameAssetManager.h"
#include "engine/files/text/Text.h"
#include "engine/motion/machines/ActionMachine.h"
#include "home/scene/effects/ConstructFxEditor.h"
#include "home/scene/facilities/ConstructAtlasMapTable.h"
#include "home/story/actions/EffectActions.h"
#include "home/story/actions/FacilityActions.h"
#include "home/story/actions/TalkActions.h"
#include "home/story/drawables/DrawableModel.h"

namespace {

struct Needs {
  OrderedSet<std::string> templates, pictures;

  void Add(const Action& action) {
    if (auto* acted = dynamic_cast<const ActorAction*>(&action)) AddPerson(acted->PersonId);
    if (auto* effect = dynamic_cast<const EffectFxAction*>(&action)) templates.Add("Fx/" + effect->FxName);
    if (auto* building = dynamic_cast<const RepairConstructFx*>(&action)) AddEffects(building->FxName);
    if (dynamic_cast<const ActorShowComic*>(&action)) templates.Add("Prefabs/UI/PanelNewComic");
    if (auto* mending = dynamic_cast<const FacilitySetNew*>(&action))
      for (const std::string& facility : mending->FacilityGUIDArray) AddStyles(facility, false);
    if (auto* choice = dynamic_cast<const RepairSelect*>(&action)) {
      templates.Add("Prefabs/UI/PanelDecorateSelect");
      for (const std::string& facility : choice->TargetFacilityArray) AddStyles(facility, true);
    }
  }

  void AddPerson(const std::string& personId) {
    if (auto row = ConfManager::Instance()->LoadPersonBaseInfoSheet()->GetPersonBaseInfoData(personId))
      templates.Add(Tessel::Construct::DrawableModel::PrefabResourcesPath + "/" + row->DrawableId);
  }

  void AddEffects(const std::string& setName) {
    if (auto set = ConstructFxEditor::Instance()->GetConstruntFxSet(setName))
      for (const auto& effect : set->FxList) templates.Add("Fx/ConstructEffect/" + effect->FxName);
  }

  /// The sprites of "Lobby:floor" are "lobby_floor_1" and so on.
  void AddStyles(const std::string& fullGUID, bool withIcons) {
    const std::string start = ToLower(Replace(fullGUID, ":", "_")) + "_";
    for (auto [sprite, atlas] : ConstructAtlasMapTable::Instance()->AtlasMapTable) {
      if (!sprite.starts_with(start)) continue;
      pictures.Add(atlas);
      if (withIcons) pictures.Add("Texture/RepairIcon/" + sprite);
    }
  }
};

}  // namespace

void LoadAheadForScreenplay(Ref<SceneObject> screenplay) {
  Needs needs;
  for (Ref<ActionMachine> machine : screenplay->AllBelow<ActionMachine>(In::WholeTree))
    for (const ActionState& state : machine->States)
      for (const Shared<Action>& action : state.Actions)
        if (action) needs.Add(*action);
  for (const std::string& path : needs.templates) GameAssetManager::Instance()->LoadAssetAsync<SceneObject>(path);
  for (const std::string& path : needs.pictures) GameAssetManager::Instance()->LoadAssetAsync<Sprite>(path);
}
