#include "home/scene/ConstructManager.h"
#include "content/scripts/LuaBehaviourPanel.h"
#include "content/scripts/LuaManager.h"
#include "engine/files/text/Text.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "engine/world/TouchCamera.h"
#include "events/seaside/SublineConstructAct.h"
#include "home/progress/RepairData.h"
#include "home/scene/facilities/ConstructSpriteManager.h"
#include "home/scene/regions/RegionManager.h"
#include "home/story/persons/Person.h"
#include "ui/TranslateManager.h"
#include "ui/effects/BrightnessSaturationAndContrast.h"
#include "ui/panels/SingleUICanvas.h"

using Tessel::Lua::LuaManager;

namespace {

constexpr float TextFadeSeconds = 0.5f;

/// Calls a function of the panel's script. Does nothing if the panel or the function doesn't exist.
template <class... A>
void Tell(const ScriptTable& panel, const char* function, const A&... arguments) {
  if (panel) panel.Get<ScriptFunction>(function).Call(panel, arguments...);
}

std::vector<std::string> LinesOf(const std::string& textId) {
  std::string text = TranslateManager::Instance()->Translate(textId);
  for (size_t at = text.find("\\n"); at != text.npos; at = text.find("\\n", at)) text.replace(at, 2, "\n");
  return Split(text, '|');
}

}  // namespace

void ConstructManager::StageOpenConstrctuPanel() {
  Ref<Transform> panel = LuaManager::OpenLuaPanel("PanelConstruct");
  _panelConstructInstance = panel ? panel->Object()->Get<Tessel::Lua::LuaBehaviour>()->GetLuaInstance() : ScriptTable();
  // Look these up each time, because an update restarts the game with a new canvas.
  const Ref<SceneObject> fade = SingleUICanvas::Instance()->Object()->Child("Fade");
  ImageEffectFade = fade->Get<Image>();
  TxtEffectFade = fade->Child("Words")->Get<TextGraphic>();
}

void ConstructManager::PanelConstructShowTalk(const std::string& content, Ref<Transform> transTalker,
                                              Callback<void()> onTalkComplete, bool pIsAutoDestroy) {
  Tell(_panelConstructInstance, "ShowTalk", LinesOf(content), transTalker, onTalkComplete, pIsAutoDestroy);
}

void ConstructManager::PanelConstructPersonTalk(const std::string& content, Ref<Person> person,
                                                Callback<void()> onTalkComplete, bool pIsAutoDestroy,
                                                float autoCloseTime) {
  Tell(_panelConstructInstance, "ShowPersonTalk", LinesOf(content), person, onTalkComplete, pIsAutoDestroy,
       autoCloseTime);
}

void ConstructManager::PanelConstructHideTalk(Ref<Transform> transTalker) {
  Tell(_panelConstructInstance, "HideTalk", transTalker);
}

void ConstructManager::PanelConstructClearTalkQueue() { Tell(_panelConstructInstance, "ClearTalkQueue"); }

void ConstructManager::PanelConstructShowWarning(const std::string& textId, Vector3 worldPos) {
  Tell(_panelConstructInstance, "ShowWarning", textId, worldPos);
}

void ConstructManager::PanelConstructSetArrowVisible(bool pVisible, Vector3 worldPos) {
  Tell(_panelConstructInstance, "SetArrowVisible", pVisible, worldPos);
}

void ConstructManager::PanelConstructSetScreenplayBlock(bool isBlock) {
  _isScreenplayBlock = isBlock;
  if (isBlock) _puzzleResult.SuppressReactions();
  if (isBlock && IsCameraAvailable()) {
    // Disabling the camera control ends a drag that has already begun.
    _touchCamera->SetEnabled(false);
    _touchCamera->SetEnabled(true);
  }
  Tell(_panelConstructInstance, "SetScreenplayBlock", isBlock);
  // The screenplay is over. Unload its portraits and the styles that the player didn't choose.
  if (!isBlock && RegionManager::IsInstanceAlive())
    ConstructSpriteManager::Instance()->LoadTexturesAndFreeOthers({}, RegionManager::Instance()->Object());
}

void ConstructManager::ShowNewQuestNotification(const std::string& questID, int index, bool isLeft) {
  Tell(_panelConstructInstance, "ShowNewQuestNotification", questID, index, isLeft);
}

void ConstructManager::HideNewQuestNotification(bool withDelay) {
  Tell(_panelConstructInstance, "HideNewQuestNotification", withDelay);
}

void ConstructManager::SetLaterEffectVisible(bool isVisible, Vector3 worldPos, const std::string& strContent,
                                             Callback<void()> onComplete) {
  Tell(_panelConstructInstance, "SetLaterEffectVisible", isVisible, WorldToCanvas(worldPos), strContent, onComplete);
}

void ConstructManager::StageInitRenderTextureCamera() {
  if (LuaPanelRenderTexture)
    Tell(_panelConstructInstance, "SetPanelRenderTexture", LuaPanelRenderTexture->GetLuaInstance());
  for (const Ref<Camera>& camera : {UICameraRT, GameCameraRT()})
    if (camera) camera->Object()->SetActive(false);
  if (auto grading = GameCamera()->Object()->Get<BrightnessSaturationAndContrast>()) grading->SetEnabled(false);
}

void ConstructManager::SetFadeEffectVisible(bool isVisible, Colour fadeColor, float fadeDuration,
                                            const std::string& strContent, Callback<void()> onComplete) {
  const float alpha = ImageEffectFade->Tint().a;
  const bool turnsBack = !_fade.Done() && _fadesIn != isVisible;
  if (!turnsBack && (alpha >= 1) == isVisible) return onComplete();

  _fade.Stop();
  const Callback<void()> overtaken = std::exchange(_onFadeComplete, onComplete);
  ImageEffectFade->SetTint({fadeColor.r, fadeColor.g, fadeColor.b, alpha});
  TxtEffectFade->SetText("");
  TranslateManager::Instance()->InitTextMeshProComponent(TxtEffectFade, strContent);
  TxtEffectFade->SetTint({1, 1, 1, 0});
  TxtEffectFade->Object()->SetActive(isVisible);
  Sequence fade;
  fade.Append(tweens::FadeTo(ImageEffectFade, isVisible ? 1 : 0, fadeDuration));
  if (isVisible) fade.Append(tweens::FadeTo(TxtEffectFade, 1, TextFadeSeconds));
  _fade = fade.WhenComplete({this, &ConstructManager::OnFadeFinished});
  _fadesIn = isVisible;
  overtaken();  // the callback of the interrupted fade; called last, because it may start another fade
}

void ConstructManager::OnFadeFinished() { std::exchange(_onFadeComplete, {})(); }

Ref<Transform> ConstructManager::ShowComic(const std::string& pComicId, Callback<void(std::string)> pOnComicFinish,
                                           const std::string& questId) {
  ScriptTable data = LuaManager::NewTable();
  data.Set("QuestId", questId);
  return OpenComic(pComicId, pOnComicFinish, data);
}

void ConstructManager::ShowComic(const std::string& pComicId, Callback<void(std::string)> pOnComicFinish,
                                 const std::string& questId, float contentHeight) {
  ScriptTable data = LuaManager::NewTable();
  data.Set("QuestId", questId);
  data.Set("Height", contentHeight);
  OpenComic(pComicId, pOnComicFinish, data);
}

Ref<Transform> ConstructManager::OpenComic(const std::string& comicId, Callback<void(std::string)> onFinish,
                                           ScriptTable data) {
  if (_isComicProcessing) {
    onFinish(comicId);
    return nullptr;
  }
  _isComicProcessing = true;
  _isCameraAvailableBeforeComic = IsCameraAvailable();
  SetCameraAvailable(false);
  _onComicFinish = onFinish;
  data.Set("ComicId", comicId);
  data.Set("OnFinish", Callback<void(const std::string&)>{this, &ConstructManager::OnComicFinish});
  const Ref<Transform> panel = LuaManager::OpenLuaPanel("PanelNewComic", data);
  if (!panel) OnComicFinish(comicId);
  return panel;
}

/// Ends the comic before the callback runs, because the callback may show the next comic.
void ConstructManager::OnComicFinish(const std::string& comicId) {
  if (!std::exchange(_isComicProcessing, false)) return;
  SetCameraAvailable(_isCameraAvailableBeforeComic);
  std::exchange(_onComicFinish, {})(comicId);
}

/// Removes the comic and the fade, and ends the mode in which a screenplay blocks the buttons. The callbacks are
/// dropped, because the callers are destroyed with the scene.
void ConstructManager::ClearOverlays() {
  _isComicProcessing = _isScreenplayBlock = false;
  _onComicFinish = {};
  _onFadeComplete = {};
  _fade.Stop();
  if (ImageEffectFade) ImageEffectFade->SetTint({0, 0, 0, 0});
  if (TxtEffectFade) TxtEffectFade->Object()->SetActive(false);
}

bool ConstructManager::ShowRepairSelect(const RepairData& repairData, bool isInScreenplay,
                                        Callback<void(std::string)> onIndexChange,
                                        Callback<void(std::string)> onConfirm, Callback<void()> onCancel) {
  ScriptTable data = LuaManager::NewTable();
  data.Set("RepairId", repairData.RepairID);
  data.Set("IsInScreenplay", isInScreenplay);
  data.Set("OnIndexChange", onIndexChange);
  data.Set("OnConfirm", onConfirm);
  data.Set("OnCancel", onCancel);
  return static_cast<bool>(LuaManager::OpenLuaPanel("PanelDecorateSelect", data));
}

bool ConstructManager::ShowDecorateBuy(const std::string& groupId, Ref<Tracked> activity,
                                       const std::string& progressBarName, Callback<void(std::string)> onConfirm,
                                       Callback<void()> onCancel) {
  ScriptTable data = LuaManager::NewTable();
  data.Set("GroupId", groupId);
  data.Set("Activity", activity);
  data.Set("OnCancel", onCancel);
  data.Set("OnConfirm", onConfirm);
  data.Set("ProgressBarPrefab", progressBarName);
  const bool isSubline = dynamic_cast<SublineConstructAct*>(activity.Get());
  return static_cast<bool>(LuaManager::OpenLuaPanel(isSubline ? "PanelDecorateBuySubline" : "PanelDecorateBuy", data));
}
