#include "puzzle/play/panels/StartLevelComponentHost.h"

#include "content/GameAssetManager.h"
#include "events/ActivityUniqueEvent.h"
#include "framework/MarlowEventManager.h"
#include "framework/timers/FrameTimer.h"
#include "services/audio/WwiseAudioManager.h"

using MarlowFramework::FrameTimerExtensions;

namespace {

bool IsPendant(Ref<StartLevelComponentBase> widget) { return dynamic_cast<IStartLevelPendant*>(widget.Get()); }

IComponentWithData* AsComponentWithData(Ref<StartLevelComponentBase> widget) {
  return dynamic_cast<IComponentWithData*>(widget.Get());
}

// The prefabs of the pendants (widgets of live events) on the last panel before a level. PreloadPendants() loads them.
std::vector<std::string> pendantPrefabs;

// Adds the rewards to the list, with one entry per item. Copies them, because the originals belong to a configuration
// table.
void AddRewards(std::vector<BonusItemInfoData>& rewards, const StartLevelComponentData& data) {
  for (const auto& line : data.LevelSuccBonus) {
    if (line->Quantity == 0) continue;
    auto known = std::ranges::find(rewards, line->ItemId, &BonusItemInfoData::ItemId);
    if (known == rewards.end())
      rewards.push_back(*line);
    else
      known->Quantity += line->Quantity;
  }
}

}  // namespace

void StartLevelComponentHost::PreloadPendants() {
  for (const std::string& path : pendantPrefabs) GameAssetManager::LoadPrefab(path);
}

void StartLevelComponentHost::InitComponents(const ScriptTable& hostLuaPanel, const std::string& fromScene,
                                             const std::string& fromActivity) {
  _hostLuaPanel = hostLuaPanel;
  if (ComponentUsage == EStartLevelComponentUsage::StartLevel) pendantPrefabs.clear();
  auto question = std::make_shared<ActEventDataPrepareStartLevelComponent>();
  question->FromScene = fromScene;
  question->ComponentUsage = ComponentUsage;
  question->RaiseAction = [host = Ref(this)](const std::string& path, Shared<StartLevelComponentData> data) {
    if (auto widget = host ? host->GenComponent(path, std::move(data)) : nullptr) host->_components.push_back(widget);
  };
  MarlowFramework::MarlowEventManager::instance()->Raise(
      ActivityUniqueEvent(ActUniEventType::PanelStartLevelComponent, fromActivity, question));
}

Ref<StartLevelComponentBase> StartLevelComponentHost::GenComponent(const std::string& path,
                                                                   Shared<StartLevelComponentData> data) {
  auto original = GameAssetManager::LoadPrefab(UI_PREFAB_PATH_PREFIX + path);
  if (!original) {
    Log::Error("[StartLevelComponent]Fail load prefab at {0}", path);
    return nullptr;
  }
  Ref<SceneObject> object = original->Copy(NormalRoot->Object());
  Ref<StartLevelComponentBase> widget = object->Get<StartLevelComponentBase>();
  if (!widget || (ComponentUsage == EStartLevelComponentUsage::LevelSucc && !IsPendant(widget))) {
    object->Destroy();
    return nullptr;
  }
  widget->HostLuaTable = _hostLuaPanel;
  widget->SoringIndex = data ? data->SoringOrder : 0;
  if (IsPendant(widget)) {
    InsertPendant(*widget);
    if (ComponentUsage == EStartLevelComponentUsage::StartLevel) pendantPrefabs.push_back(UI_PREFAB_PATH_PREFIX + path);
  }
  if (IComponentWithData* taker = AsComponentWithData(widget)) taker->SetData(std::move(data));
  widget->ComponentUsage = ComponentUsage;
  widget->Init();
  return widget;
}

void StartLevelComponentHost::InsertPendant(StartLevelComponentBase& pendant) {
  int place = std::ranges::count_if(Pendants(false),
                                    [&](const auto& other) { return other->SoringIndex >= pendant.SoringIndex; });
  pendant.Object()->SetParent(PendantRoot->Object(), Keep::Local);
  pendant.Object()->SetIndex(place);
}

StartLevelComponentHost::Widgets StartLevelComponentHost::Pendants(bool lastFirst) const {
  Widgets pendants = _components;
  std::erase_if(pendants, std::not_fn(IsPendant));
  std::ranges::sort(pendants, {},
                    [&](const auto& pendant) { return pendant->Object()->Index() * (lastFirst ? -1 : 1); });
  return pendants;
}

void StartLevelComponentHost::ForEachWithDelay(const Widgets& widgets, float gap,
                                               Callback<void(StartLevelComponentBase&)> step) {
  for (size_t turn = 0; turn < widgets.size(); ++turn) {
    FrameTimerExtensions::AttachTimer(this, turn * gap, [widget = widgets[turn], step] {
      if (widget) step(*widget);
    });
  }
}

void StartLevelComponentHost::PlayOnAll(const std::string& animation, const Widgets& pendants, float gap) {
  for (const auto& widget : _components)
    if (widget && !IsPendant(widget)) widget->PlayAnim(animation);
  ForEachWithDelay(pendants, gap, [animation](StartLevelComponentBase& pendant) { pendant.PlayAnim(animation); });
}

void StartLevelComponentHost::OnComponentHostEnterStart() {
  Widgets pendants = Pendants(true);
  if (!pendants.empty()) WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::PlayUiRopeOpen);
  PlayOnAll("in", pendants, ComponentAnimDelay);
}

void StartLevelComponentHost::OnComponentHostExitStart() {
  Widgets pendants = Pendants(false);
  if (!pendants.empty()) WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::PlayUiRopeClose);
  PlayOnAll("out", pendants, ComponentAnimHideDelay);
}

void StartLevelComponentHost::CloseComponents() {
  for (const auto& widget : _components)
    if (widget) widget->OnClose();
  OnComponentHostExitStart();
  _components.clear();
}

Shared<LevelSuccContinueAnimMsg> StartLevelComponentHost::OnLevelSuccContinue(Ref<Transform> giftNode) {
  Widgets pendants = Pendants(true);
  ForEachWithDelay(pendants, ComponentSettleDelay,
                   [giftNode](StartLevelComponentBase& pendant) { pendant.OnSettleAnim(giftNode); });

  auto brought = std::make_shared<LevelSuccContinueAnimMsg>();
  brought->DelayTime = pendants.size() * ComponentSettleDelay;
  for (const auto& pendant : pendants)
    if (auto data = AsComponentWithData(pendant) ? AsComponentWithData(pendant)->GetData() : nullptr)
      AddRewards(brought->RewardList, *data);
  FrameTimerExtensions::AttachTimer(this, RewardAnimationSeconds(), {this, &StartLevelComponentHost::CloseComponents});
  return brought->RewardList.empty() ? nullptr : brought;
}

bool StartLevelComponentHost::HasWinResultToShow() const {
  return std::ranges::any_of(Pendants(true), [](const auto& pendant) { return pendant->HasWinResultToShow(); });
}

float StartLevelComponentHost::RewardAnimationSeconds() const {
  return Pendants(true).size() * ComponentSettleDelay + ComponentSettleCloseDelay;
}

void StartLevelComponentHost::OnFrame() {
  if (!_secondTicker.TickedSinceLastCall()) return;
  for (const auto& widget : _components)
    if (widget) widget->UiSlowUpdate();
}
