#include "puzzle/play/panels/LevelQuitTipHost.h"

#include "content/GameAssetManager.h"
#include "events/ActivityUniqueEvent.h"
#include "framework/GameDebug.h"
#include "framework/MarlowEventManager.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "services/audio/WwiseAudioManager.h"

void LevelQuitTip::SetData(Shared<LevelQuitTipData> data) { TipData = std::move(data); }

void LevelQuitTip::Init() {}

void LevelQuitTipHost::OnWake() { Object()->SetActive(false); }

bool LevelQuitTipHost::TryClose() {
  if (!GetReadyForTips()) return true;
  Object()->SetActive(true);
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::PlayUiCloud);
  return false;
}

bool LevelQuitTipHost::GetReadyForTips() {
  auto raised = std::make_shared<bool>(false);
  auto question = std::make_shared<ActEventDataLevelQuitTip>();
  question->RaiseAction = [host = Ref(this), raised](const std::string& path, Shared<LevelQuitTipData> data) {
    *raised = true;
    if (host) host->GenTips(path, std::move(data));
  };
  MarlowFramework::MarlowEventManager::instance()->Raise(
      ActivityUniqueEvent(ActUniEventType::PanelLevelQuitTip, GameLevelManager::LevelFromActivity, question));
  return *raised;
}

void LevelQuitTipHost::GenTips(const std::string& path, Shared<LevelQuitTipData> data) {
  auto original = GameAssetManager::LoadPrefab(UiPrefabPathPrefix + path);
  if (!original) return MarlowFramework::GameDebug::LogErrorWithDialog("[LevelQuitTip]Fail load prefab at " + path);
  Ref<SceneObject> object = original->Copy(TipRoot->Object());
  Ref<LevelQuitTip> tip = object->Get<LevelQuitTip>();
  if (!tip) return object->Destroy();
  tip->SetData(std::move(data));
  tip->Init();
}
