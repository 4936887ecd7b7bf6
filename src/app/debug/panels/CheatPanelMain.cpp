#include "app/debug/panels/CheatPanelMain.h"

#include "engine/files/text/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/TextGraphic.h"
#include "home/scene/ConstructUtility.h"

void CheatPanelMain::OnFirstFrame() {
  CheatPanelParent::OnFirstFrame();
  const Vector2 canvas = ImageBackGround->CanvasOf()->Outermost()->Size();
  ConstructUtility::Log(LOG_TAG, Format("canvas size = ({0:F}, {1:F})", canvas.x, canvas.y));
  const float width = canvas.x - CATEGORY_WIDTH;
  TransAnchorRight->SetSize({width, TransAnchorRight->Size().y});
  GridCheatTaskContent->SetCellWidth(width);
}

void CheatPanelMain::RefreshCurrentCategory() {
  for (const Ref<SceneObject>& row : std::exchange(_taskGoList, {})) row->Destroy();
  CheatTaskTemplate->SetActive(false);
  const CheatWindow::Tasks* tasks = CheatWindowData->GetCategoryContent(CurrentCategory);
  if (!tasks) return;
  int index = 0;
  for (auto [title, task] : *tasks) FillRow(NewRow(), title, *task, index++);
}

void CheatPanelMain::FillRow(Ref<SceneObject> row, const std::string& title, CheatTask& task, int index) {
  row->Child("_bg")->SetActive(index % 2 == 0);
  row->Child("_title")->Get<TextGraphic>()->SetText(title);
  Ref<SceneObject> holder = row->Child("CheatObjects");
  FillControls(holder, task);
  const auto& controls = task.CheatObjList;
  if (controls.size() != 1 || controls[0]->Type != CheatObject::EType::Label) return;
  // A label that is alone in its row may contain a long text, so it gets the whole width.
  Ref<Rectangle> label = holder->Child(0)->Get<Rectangle>();
  label->SetSize({holder->Get<Rectangle>()->Size().x, label->Size().y});
}
