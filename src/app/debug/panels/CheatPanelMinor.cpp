#include "app/debug/panels/CheatPanelMinor.h"

#include "engine/files/text/Text.h"
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "framework/timers/TimerUtility.h"
#include "home/scene/ConstructUtility.h"

namespace {

constexpr float OpenHeight = 800, MinimizedHeight = 80;

std::string TextOf(const Vector3& place) { return Format("({0:F}, {1:F}, {2:F})", place.x, place.y, place.z); }

}  // namespace

void CheatPanelMinor::InitWindow(const std::string& windowName) {
  ConstructUtility::Log(LOG_TAG, "InitWindow");
  CheatPanelParent::InitWindow(windowName);
  TextWindowName->SetText(windowName);
  if (const Vector3* place = sPanelPosSave.Find(windowName)) {
    Object()->GetTransform()->SetPosition(*place);
    ConstructUtility::Log(LOG_TAG, "Get Position : " + TextOf(*place));
  }
  BtnMinimize->Clicked.RemoveAddedListeners();
  BtnMinimize->Clicked.Add({this, &CheatPanelMinor::OnBtnMinimizeClicked});
  _lastPosition = GetTransform()->Position();
  _isMinimized = sPanelMinimizeSave.Get(windowName);
  ApplyOpenOrMinimizedHeight();
}

void CheatPanelMinor::ApplyOpenOrMinimizedHeight() {
  Ref<Rectangle> area = Object()->Get<Rectangle>();
  area->SetSize({area->Size().x, _isMinimized ? MinimizedHeight : OpenHeight});
}

void CheatPanelMinor::RefreshCurrentCategory() {
  for (const Ref<SceneObject>& row : std::exchange(_taskGoList, {})) ConstructUtility::SafeDestroy(row);
  CheatTaskTemplate->SetActive(false);
  const CheatWindow::Tasks* tasks = CheatWindowData->GetCategoryContent(CurrentCategory);
  if (!tasks) return;
  int place = CategoryButtonDict.Get(CurrentCategory)->Object()->Index();
  for (auto [title, task] : *tasks) {
    Ref<SceneObject> row = NewRow();
    FillControls(row, *task);
    row->SetIndex(++place);
  }
  TimerUtility::Instance()->AddDelay("DelayLayoutRefresh", 0.1f, {this, &CheatPanelMinor::RebuildLayout}, Object());
}

/// Calculates the layout again: the height of the rows is only known after their controls were added.
void CheatPanelMinor::RebuildLayout() {
  RectTransTaskContent->Object()->SetActive(false);
  RectTransTaskContent->Object()->SetActive(true);
}

void CheatPanelMinor::OnBtnMinimizeClicked() {
  _isMinimized = !_isMinimized;
  ApplyOpenOrMinimizedHeight();
  sPanelMinimizeSave[CurrentWindow] = _isMinimized;
}

void CheatPanelMinor::OnLateFrame() { _lastPosition = GetTransform()->Position(); }

void CheatPanelMinor::OnDestroyed() {
  sPanelPosSave[CurrentWindow] = _lastPosition;
  ConstructUtility::Log(LOG_TAG, "Save Position : " + TextOf(_lastPosition));
}
