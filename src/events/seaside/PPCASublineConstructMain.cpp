#include "events/seaside/PPCASublineConstructMain.h"

#include "config/ConfManager.h"
#include "config/sheets/events/ActivitySublineConstructSheet.h"
#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityUtil.h"
#include "events/seaside/PPCWSublineConstructPreviewNode.h"
#include "events/seaside/SublineConstructAct.h"
#include "services/reports/SensorsAnalysisManager.h"
#include "ui/widgets/PPCWSimpleProgressbar.h"

using Clicked = SensorsConstant::EActUiClick;

void PPCASublineConstructMain::UiInitWithData(const ScriptTable& luaData) {
  _activityId = luaData.Get<std::string>(ActivityUtil::LuaTableActIdKey);
}

Ref<SublineConstructAct> PPCASublineConstructMain::Event() const { return SublineConstructAct::Find(_activityId); }

void PPCASublineConstructMain::UiStart() {
  Click(AllFacilityPreviewButton, {this, &PPCASublineConstructMain::PreviewAllButtonAction});
  if (!Event()) return;
  ShowText(AboutText, Event()->IsLevelFinish() ? "UI_Seaside_AllWon" : "UI_Seaside_About");
  InitFacilityPreviews();
  InitProgressbar();
}

void PPCASublineConstructMain::UiSlowUpdate() {
  const auto event = Event();
  const bool isOver = event && !event->SublineConstructActOpen();
  if (isOver)
    ShowText(RestTimeText, "UI_Common_Over");
  else
    ActivityUtil::ActCloseTimeWriteTmp(_activityId, RestTimeText);
  // After the event, hide the text that invites the player to the levels. If all levels are won, the text says so
  // instead, and stays visible.
  AboutText->Object()->SetActive(!isOver || event->IsLevelFinish());
}

void PPCASublineConstructMain::InitFacilityPreviews() {
  const auto event = Event();
  const int seen = event->RenderLevelProgress(), won = event->LevelProgress();
  const auto groups = event->GetActivityRepairsWithIndex();
  const auto owned = event->GetBoughtActivityRepairStyleSet();
  int target = 0;
  for (const bool bought : {false, true}) {
    for (const auto& [level, group] : groups) {
      if (owned.Has(group->GroupId) != bought) continue;
      const bool isNew = level >= seen && level < won;
      const auto object = FacilityPreviewPrefab->Copy(FacilityPreviewLayoutRoot->Object());
      object->SetName(group->GroupId);
      object->SetIndex(0);  // the cells are in reverse order: the first is at the right
      const auto cell = object->Get<PPCWSublineConstructPreviewNode>();
      cell->Init(event, group, level - won, bought, level < seen, isNew, [panel = Ref(this)] { panel->DoUiExit(); });
      if (isNew) _unlockAnimList.push_back(cell);
      if (!bought && level < won) target = static_cast<int>(_viewGroupIdList.size());
      _viewGroupIdList.push_back(group->GroupId);
    }
  }
  event->SetRenderProgressToHead();
  After(0.1f, [this, target] { ScrollNodes(target, 0); });  // wait until the layout has set the row's width
}

void PPCASublineConstructMain::ScrollNodes(int index, float time) {
  const auto row = FacilityPreviewLayoutRoot->Object();
  const int count = row->ChildCount();
  if (count == 0) return;
  const auto cell = row->Child(count - 1 - std::clamp(index, 0, count - 1))->Get<Rectangle>();
  const float window = Rectangle::GetOrAddOn(*FacilityFrameScrollRect)->Size().x;
  const float hidden = FacilityPreviewLayoutRoot->Size().x - window;
  const float share = hidden > 0 ? std::clamp((cell->AnchoredPosition().x - window / 2) / hidden, 0.0f, 1.0f) : 0;
  if (time <= 0) return FacilityFrameScrollRect->SetNormalizedPosition({share, 0});
  tweens::ScrollTo(FacilityFrameScrollRect, {share, 0}, time).Replacing();
}

void PPCASublineConstructMain::InitProgressbar() {
  const auto event = Event();
  std::vector<SpawnTarget> markers;
  const auto rows = event->SublineConfig();
  for (int level = 0; level < std::ssize(rows); ++level) {
    if (!rows[level]->NeedShowOnProgressBar) continue;
    const std::string& groupId = rows[level]->RepairGroupId;
    const auto group = ConfManager::Instance()->LoadRepairGroupInfoSheet()->GetRepairGroupInfoData(groupId);
    if (!group) continue;  // no decoration, so there is no picture for the marker
    const int place = static_cast<int>(std::ranges::find(_viewGroupIdList, groupId) - _viewGroupIdList.begin());
    markers.push_back({true, level + 1, "Texture/RepairIcon/" + group->GroupIcon, [panel = Ref(this), groupId, place] {
                         SensorsAnalysisManager::Instance()->ActivityUiClick(Clicked::SublineConstructProgressbar,
                                                                             groupId);
                         panel->ScrollNodes(place, panel->TargetScrollTime);
                       }});
  }
  ActivityProgressBar->SetProgress(static_cast<float>(event->LevelProgress()) / event->LevelTotal());
  ActivityProgressBar->SetSpawnTargets(markers, event->LevelTotal());
}

void PPCASublineConstructMain::PreviewAllButtonAction() {
  SensorsAnalysisManager::Instance()->ActivityUiClick(Clicked::SublineConstructPreviewButton);
  DoUiExit();
  if (const auto event = Event()) event->OpenDecorationsPreview();
}

// ---- Animation of new decorations, the latest first

void PPCASublineConstructMain::UiOnEnterComplete() { PlayEnterAnim(); }

void PPCASublineConstructMain::PlayEnterAnim() { StartRoutine(PlayEnterAnimCoro()); }

Routine PPCASublineConstructMain::PlayEnterAnimCoro() {
  while (!_unlockAnimList.empty()) {
    const auto cell = _unlockAnimList.back();
    _unlockAnimList.pop_back();
    if (cell && cell->OnPlayAnimToUnlock()) co_await Seconds(UnlockAnimInterval);
  }
}
