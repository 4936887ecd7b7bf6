#include "home/story/screenplays/ScreenplayNeeds.h"

#include "config/ConfManager.h"
#include "config/sheets/home/FacilityBaseInfoSheet.h"
#include "config/sheets/home/PersonBaseInfoSheet.h"
#include "config/sheets/home/RepairBaseInfoExSheet.h"
#include "config/sheets/story/ComicBaseInfoSheet.h"
#include "config/sheets/story/ComicContentInfoSheet.h"
#include "content/GameAssetManager.h"
#include "engine/files/text/Text.h"
#include "engine/motion/Clip.h"
#include "engine/motion/machines/ActionMachine.h"
#include "home/progress/QuestDataForDay.h"
#include "home/progress/QuestManager.h"
#include "home/progress/RepairData.h"
#include "home/scene/effects/ConstructFxEditor.h"
#include "home/scene/facilities/ConstructAtlasMapTable.h"
#include "home/story/actions/AppearanceActions.h"
#include "home/story/actions/EffectActions.h"
#include "home/story/actions/FacilityActions.h"
#include "home/story/actions/TalkActions.h"
#include "home/story/animation/AnimationDataComp.h"
#include "home/story/animation/OverrideAnimatorComponent.h"
#include "home/story/drawables/DrawableModel.h"
#include "home/story/screenplays/ScreenplayManager.h"

namespace {

struct Needs {
  OrderedSet<std::string> people, templates, pictures;

  explicit Needs(Ref<SceneObject> screenplay) {
    for (Ref<ActionMachine> machine : screenplay->AllBelow<ActionMachine>(In::WholeTree))
      for (const ActionState& state : machine->States)
        for (const Shared<Action>& action : state.Actions)
          if (action) Add(*action);
  }

  void Add(const Action& action) {
    if (auto* acted = dynamic_cast<const ActorAction*>(&action)) AddPerson(acted->PersonId);
    if (auto* dressing = dynamic_cast<const ActorChangeSkin*>(&action)) AddDrawable(dressing->DrawableID);
    if (auto* effect = dynamic_cast<const EffectFxAction*>(&action)) templates.Add("Fx/" + effect->FxName);
    if (auto* building = dynamic_cast<const RepairConstructFx*>(&action)) AddEffects(building->FxName);
    if (auto* comic = dynamic_cast<const ActorShowComic*>(&action)) AddComic(comic->ComicId);
    if (auto* mending = dynamic_cast<const FacilitySetNew*>(&action))
      for (const std::string& facility : mending->FacilityGUIDArray) AddStyles(facility, false);
    if (auto* choice = dynamic_cast<const RepairSelect*>(&action)) {
      templates.Add("Prefabs/UI/PanelDecorateSelect");
      for (const std::string& facility : choice->TargetFacilityArray) AddStyles(facility, true);
    }
  }

  void AddPerson(const std::string& personId) {
    if (auto row = ConfManager::Instance()->LoadPersonBaseInfoSheet()->GetPersonBaseInfoData(personId))
      AddDrawable(row->DrawableId);
  }

  void AddDrawable(const std::string& drawableId) {
    people.Add(Tessel::Construct::DrawableModel::PrefabResourcesPath + "/" + drawableId);
  }

  void AddComic(const std::string& comicId) {
    templates.Add("Prefabs/UI/PanelNewComic");
    const auto pages = ConfManager::Instance()->LoadComicBaseInfoSheet()->GetComicBaseInfoDataList(comicId);
    if (!pages) return;
    for (const auto& page : *pages) {
      pictures.Add(page->Background);
      if (auto rows = ConfManager::Instance()->LoadComicContentInfoSheet()->GetComicContentInfoDataList(page->Content))
        for (const auto& row : *rows) AddPortrait(row->Person, row->Emotion.value_or(""));
    }
  }

  void AddPortrait(const std::string& person, const std::string& emotion) {
    if (!person.empty()) pictures.Add("Texture/Comic/" + person + (emotion.empty() ? "" : "_" + emotion));
  }

  void AddEffects(const std::string& setName) {
    if (auto set = ConstructFxEditor::Instance()->GetConstruntFxSet(setName))
      for (const auto& effect : set->FxList) AddEffect("Fx/ConstructEffect/" + effect->FxName);
  }

  /// One whose name ends in a style is played in that which the player will choose.
  void AddEffect(const std::string& path) {
    const size_t style = path.rfind('_') + 1;
    if (!RepairData::IsNewOrNormDecStyle(path.substr(style))) return void(templates.Add(path));
    for (const char* chosen : {"1", "2", "3"}) templates.Add(path.substr(0, style) + chosen);
  }

  /// The sprites of "Lobby:floor" are "lobby_floor_1" and so on.
  void AddStyles(const std::string& fullGUID, bool withIcons) {
    const std::string start = ToLower(Replace(fullGUID, ":", "_")) + "_";
    for (auto [sprite, atlas] : ConstructAtlasMapTable::Instance()->AtlasMapTable)
      if (sprite.starts_with(start)) pictures.Add(atlas);
    if (withIcons) AddIcons(fullGUID);
  }

  void AddIcons(const std::string& fullGUID) {
    const auto facility = ConfManager::Instance()->LoadFacilityBaseInfoSheet()->GetFacilityBaseInfoData(fullGUID);
    if (!facility || facility->RepairId.empty()) return;
    const auto repairs = ConfManager::Instance()->LoadRepairBaseInfoExSheet();
    if (const auto styles = repairs->GetRepairBaseInfoExDataList(facility->RepairId))
      for (const auto& style : *styles) pictures.Add("Texture/RepairIcon/" + style->IconPrefix + style->DecStyle);
  }
};

std::vector<std::string> ScreenplaysToCome(const QuestDataForDay& day) {
  std::vector<std::string> paths;
  for (const auto& quest : day.AllQuestData)
    for (const std::string& name : {quest->StartScreenplay, quest->FinishScreenplay})
      if (!name.empty() && !QuestManager::Instance()->IsQuestFinished(quest->QuestId))
        paths.push_back(fmt::format("{}/{}.prefab", ScreenplayManager::PrefabPath, name));
  return paths;
}

std::vector<std::string> ClipsOf(Ref<SceneObject> person) {
  std::vector<std::string> paths;
  for (Ref<OverrideAnimatorComponent> clips : person->AllBelow<OverrideAnimatorComponent>(In::WholeTree))
    if (Ref<AnimationDataComp> known = clips->Object()->Get<AnimationDataComp>())
      for (const auto& animation : known->dataList)
        if (!std::ranges::count(clips->notOverrideAnimList, animation.AnimationName))
          paths.push_back(clips->PATH + "/" + animation.AnimationName);
  return paths;
}

}  // namespace

void LoadAheadForScreenplay(Ref<SceneObject> screenplay) {
  const Needs needs(screenplay);
  for (const std::string& path : needs.people) GameAssetManager::Instance()->LoadAssetAsync<SceneObject>(path);
  for (const std::string& path : needs.templates) GameAssetManager::Instance()->LoadAssetAsync<SceneObject>(path);
  for (const std::string& path : needs.pictures) GameAssetManager::Instance()->LoadAssetAsync<Sprite>(path);
}

Routine LoadAheadForEachDay() {
  OrderedSet<std::string> met;
  for (Shared<QuestDataForDay> day;;) {
    co_await Until([&day] { return QuestManager::Instance()->CurrentQuestForDay() != day; });
    day = QuestManager::Instance()->CurrentQuestForDay();
    if (!day) continue;
    for (const std::string& path : ScreenplaysToCome(*day)) {
      Asset<SceneObject> screenplay = co_await GameAssetManager::Instance()->LoadAssetAsync<SceneObject>(path);
      if (!screenplay) continue;
      const Needs needs(screenplay.Get());
      for (const std::string& name : needs.people) {
        if (!met.Add(name)) continue;
        Asset<SceneObject> person = co_await GameAssetManager::Instance()->LoadAssetAsync<SceneObject>(name);
        if (!person) continue;
        for (const std::string& clip : ClipsOf(person.Get()))
          co_await GameAssetManager::Instance()->LoadAssetAsync<Clip>(clip);
      }
    }
  }
}
