#include "home/story/screenplays/ScreenplayNeeds.h"

#include "config/ConfManager.h"
#include "config/sheets/home/FacilityBaseInfoSheet.h"
#include "config/sheets/home/PersonBaseInfoSheet.h"
#include "config/sheets/home/PersonLinkObjectInfoSheet.h"
#include "config/sheets/home/RepairBaseInfoExSheet.h"
#include "config/sheets/story/ComicBaseInfoSheet.h"
#include "config/sheets/story/ComicContentInfoSheet.h"
#include "content/GameAssetManager.h"
#include "engine/core/time/SpareTime.h"
#include "engine/draw/materials/Material.h"
#include "engine/files/text/Text.h"
#include "engine/motion/Clip.h"
#include "engine/motion/machines/ActionMachine.h"
#include "home/progress/QuestDataForDay.h"
#include "home/progress/QuestManager.h"
#include "home/progress/RepairData.h"
#include "home/progress/panels/PanelDecorateSelect.h"
#include "home/scene/effects/ConstructFxEditor.h"
#include "home/scene/facilities/ConstructAtlasMapTable.h"
#include "home/scene/facilities/ConstructSpriteManager.h"
#include "home/scene/regions/RegionManager.h"
#include "home/story/actions/AnimationActions.h"
#include "home/story/actions/AppearanceActions.h"
#include "home/story/actions/EffectActions.h"
#include "home/story/actions/FacilityActions.h"
#include "home/story/actions/PanelActions.h"
#include "home/story/actions/PropActions.h"
#include "home/story/actions/TalkActions.h"
#include "home/story/animation/AnimationDataComp.h"
#include "home/story/animation/OverrideAnimatorComponent.h"
#include "home/story/drawables/DrawableModel.h"
#include "home/story/persons/PersonManager.h"
#include "home/story/screenplays/ScreenplayManager.h"

namespace {

struct Needs {
  OrderedSet<std::string> people, props, templates, pictures, materials;
  OrderedSet<std::string> animations;  // animation names; any of the persons may play them

  explicit Needs(Ref<SceneObject> screenplay) {
    for (Ref<ActionMachine> machine : screenplay->FindAllInTree<ActionMachine>(In::WholeTree))
      for (const ActionState& state : machine->States)
        for (const Shared<Action>& action : state.Actions)
          if (action) Add(*action);
  }

  void Add(const Action& action) {
    if (auto* acted = dynamic_cast<const ActorAction*>(&action)) AddPerson(acted->PersonId);
    if (auto* dressing = dynamic_cast<const ActorChangeSkin*>(&action)) AddDrawable(dressing->DrawableID);
    if (auto* playing = dynamic_cast<const ActorPlayAnimation*>(&action)) animations.AddAll(playing->AnimNameArray);
    if (dynamic_cast<const ActorShowText*>(&action)) props.Add("Prefabs/UI/Home/Bubble");
    if (auto* holding = dynamic_cast<const ActorShowLinkObject*>(&action)) AddProps(holding->LinkId);
    if (dynamic_cast<const NewQuestNotification*>(&action)) templates.Add("Prefabs/UI/Home/NewQuest");
    if (auto* effect = dynamic_cast<const EffectFxAction*>(&action)) templates.Add("Fx/" + effect->FxName);
    if (auto* building = dynamic_cast<const RepairConstructFx*>(&action)) AddEffects(building->FxName);
    if (auto* comic = dynamic_cast<const ActorShowComic*>(&action)) AddComic(comic->ComicId);
    if (auto* mending = dynamic_cast<const FacilitySetNew*>(&action))
      for (const std::string& facility : mending->FacilityGUIDArray) AddStyles(facility, false);
    if (auto* choice = dynamic_cast<const RepairSelect*>(&action)) {
      templates.Add("Prefabs/UI/PanelDecorateSelect");
      templates.Add(PanelDecorateSelect::DecorateItemPath);
      templates.Add(ConstructFxEditor::DronePath);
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

  void AddProps(const std::string& linkId) {
    const auto set = ConfManager::Instance()->LoadPersonLinkObjectInfoSheet()->GetPersonLinkObjectInfoData(linkId);
    if (!set) return;
    for (size_t at = 0; at + 1 < set->ObjectName.size(); at += 2)  // format: object, bone, object, bone, …
      props.Add(Tessel::Construct::PersonManager::ModelPrefabPrefix + "/" + set->ObjectName[at]);
    for (const std::string& entry : set->AnimationReplaceArray) animations.Add(entry.substr(entry.find(':') + 1));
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

  /// Adds an effect. If its name ends in a style, for example "_1", adds the effects of all styles, because the player
  /// has not chosen a style yet.
  void AddEffect(const std::string& path) {
    const size_t style = path.rfind('_') + 1;
    if (!RepairData::IsNewOrNormDecStyle(path.substr(style))) return void(templates.Add(path));
    for (const char* chosen : {"1", "2", "3"}) templates.Add(path.substr(0, style) + chosen);
  }

  /// Adds the atlases of all styles of a facility. The sprites of the facility "Lobby:floor" are named "lobby_floor_1"
  /// and so on.
  void AddStyles(const std::string& fullGUID, bool withIcons) {
    const std::string start = ToLower(Replace(fullGUID, ":", "_")) + "_";
    const Asset<ConstructAtlasMapTable> table = ConstructAtlasMapTable::Instance();
    for (auto [sprite, atlas] : table->AtlasMapTable)
      if (sprite.starts_with(start) && pictures.Add(atlas)) materials.Add(table->MaterialPathOf(atlas));
    if (withIcons) AddStyleIcons(fullGUID);
  }

  void AddStyleIcons(const std::string& fullGUID) {
    const auto facility = ConfManager::Instance()->LoadFacilityBaseInfoSheet()->GetFacilityBaseInfoData(fullGUID);
    if (!facility || facility->RepairId.empty()) return;
    const auto repairs = ConfManager::Instance()->LoadRepairBaseInfoExSheet();
    if (const auto styles = repairs->GetRepairBaseInfoExDataList(facility->RepairId))
      for (const auto& style : *styles) pictures.Add("Texture/RepairIcon/" + style->IconPrefix + style->DecStyle);
  }
};

/// Returns the screenplays of today's unfinished quests, and of the quests that are available at the start of the next
/// day.
std::vector<std::string> ScreenplaysToCome(const QuestDataForDay& today) {
  std::vector<std::string> names;
  auto add = [&names](const QuestBaseInfoData& quest) {
    for (const std::string& name : {quest.StartScreenplay, quest.FinishScreenplay})
      if (!name.empty()) names.push_back(name);
  };
  for (const auto& quest : today.AllQuestData)
    if (!QuestManager::Instance()->IsQuestFinished(quest->QuestId)) add(*quest);
  if (const auto tomorrow = QuestManager::Instance()->NextQuestDay())
    for (const auto& quest : tomorrow->AllQuestData)
      if (quest->RequireQuestID.empty()) add(*quest);
  return names;
}

/// Returns the paths of a person's animation clips: only those in `names`, or all if `names` is null.
std::vector<std::string> ClipPathsOf(Ref<SceneObject> person, const OrderedSet<std::string>* names = nullptr) {
  std::vector<std::string> paths;
  for (Ref<OverrideAnimatorComponent> clips : person->FindAllInTree<OverrideAnimatorComponent>(In::WholeTree))
    if (Ref<AnimationDataComp> known = clips->Object()->Get<AnimationDataComp>())
      for (const auto& animation : known->dataList)
        if (const std::string& name = animation.AnimationName;
            (!names || names->Has(name)) && !std::ranges::count(clips->notOverrideAnimList, name))
          paths.push_back(clips->PATH + "/" + name);
  return paths;
}

/// Loads assets in parallel. Starts no further loads after `requester` is destroyed.
template <class T>
Task<std::vector<Asset<T>>> LoadFor(Ref<Tracked> requester, std::vector<std::string> paths) {
  std::vector<Task<Asset<T>>> loads;
  for (std::string& path : paths) {
    co_await SpareTime();
    if (requester) loads.push_back(GameAssetManager::Instance()->LoadAssetAsync<T>(std::move(path)));
  }
  std::vector<Asset<T>> loaded = co_await GameAssetManager::WaitAll(std::move(loads));
  std::erase(loaded, nullptr);
  co_return loaded;
}

/// Loads the persons that act in a screenplay, their props and animation clips. Returns the prefabs of the persons.
Task<std::vector<Asset<SceneObject>>> LoadCast(Ref<Tracked> requester, Needs needs) {
  auto props = LoadFor<SceneObject>(requester, needs.props.Items());
  const auto people = co_await LoadFor<SceneObject>(requester, needs.people.Items());
  OrderedSet<std::string> clips;
  for (const Asset<SceneObject>& person : people) clips.AddAll(ClipPathsOf(person.Get(), &needs.animations));
  co_await LoadFor<Clip>(requester, clips.Items());
  co_await props;
  co_return people;
}

Task<std::vector<Asset<SceneObject>>> LoadWithCast(Ref<Tracked> requester, std::string name) {
  const std::string path = fmt::format("{}/{}.prefab", ScreenplayManager::PrefabPath, name);
  const auto screenplays = co_await LoadFor<SceneObject>(requester, {path});
  co_await SpareTime();
  if (screenplays.empty() || !requester) co_return std::vector<Asset<SceneObject>>();
  co_return co_await LoadCast(requester, Needs(screenplays[0].Get()));
}

}  // namespace

Task<> PreloadScreenplayNeeds(Ref<SceneObject> screenplay) {
  co_await SpareTime();
  if (!screenplay) co_return;
  const Needs needs(screenplay);
  auto cast = LoadCast(screenplay, needs);
  auto templates = LoadFor<SceneObject>(screenplay, needs.templates.Items());
  auto pictures = co_await LoadFor<Sprite>(screenplay, needs.pictures.Items());
  if (screenplay && !pictures.empty() && RegionManager::IsInstanceAlive())
    co_await ConstructSpriteManager::Instance()->LoadTexturesAndFreeOthers(std::move(pictures),
                                                                           RegionManager::Instance()->Object());
  co_await LoadFor<Material>(screenplay, needs.materials.Items());
  co_await templates;
  co_await cast;
}

Task<> PreloadScreenplayWithActors(std::string screenplayName, Ref<Tracked> requester) {
  co_await LoadWithCast(requester, std::move(screenplayName));
}

Routine PreloadScreenplaysOfEachDay(Ref<Tracked> requester) {
  OrderedSet<std::string> met;
  for (Shared<QuestDataForDay> day;;) {
    co_await Until([&day] { return QuestManager::Instance()->CurrentQuestForDay() != day; });
    day = QuestManager::Instance()->CurrentQuestForDay();
    if (!day) continue;
    std::vector<Asset<SceneObject>> newcomers;
    for (const std::string& name : ScreenplaysToCome(*day))
      for (const Asset<SceneObject>& person : co_await LoadWithCast(requester, name))
        if (met.Add(person->Name())) newcomers.push_back(person);
    for (const Asset<SceneObject>& person : newcomers)
      for (const std::string& clip :
           ClipPathsOf(person.Get()))  // one at a time, because loading a clip takes much memory
        co_await GameAssetManager::Instance()->LoadAssetAsync<Clip>(clip);
  }
}
