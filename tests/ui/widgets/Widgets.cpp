#include "engine/Engine.h"
#include "engine/draw/Display.h"
#include "engine/draw/meshes/Mesh.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextGraphic.h"
#include "ui/UIUtility.h"
#include "ui/sprites/SpriteCombineRenderer.h"
#include "ui/widgets/Fitters.h"
#include "ui/widgets/RectTransformPivotUtility.h"
#include "ui/widgets/UguiScrollCentering.h"
#include "ui/widgets/YearItemController.h"

namespace {

using Widgets = EngineTest;

TEST_F(Widgets, ANewPivotLeavesTheRectangleWhereItIs) {
  Ref<Rectangle> area = Rectangle::New("Turned", {});
  area->Place()->SetLocalAngles({0, 0, 30});
  area->Place()->SetLocalScale({2, 3, 1});
  Vector3 corner = area->WorldCorners()[2];
  RectTransformPivotUtility::SetPivotInDoTween(area, {0.5f, 0});
  RectTransformPivotUtility::SetPivotInDoTween(area, {1, 1});
  EXPECT_EQ(area->Pivot(), Vector2(0.5f, 0));
  EXPECT_LT(Vector3::Distance(area->WorldCorners()[2], corner), 0.001f);
}

TEST_F(Widgets, PagesAreReachedAndNoneBeyondThem) {
  Ref<Rectangle> window = Rectangle::New("Window", {}), content = Rectangle::New("Content", window);
  content->SetSize({100, 500});
  for (int page = 0; page < 5; ++page) Rectangle::New("Page", content);
  Ref<ScrollView> view = window->Object()->Add<ScrollView>();
  view->SetContent(content);
  auto pages = window->Object()->Add<UguiScrollCentering>();
  pages->uUIGrid = content->Object();
  pages->SetInitialPage(3);
  Frames();
  pages->ToNext();
  pages->ToNext();
  pages->SetCurrentPosition(-1, false);
  Frames(90);
  EXPECT_NEAR(view->Position().y, 0, 0.001f);
  view->SetPosition({0, 0.6f});
  Frames(30);
  EXPECT_EQ(pages->GetCurrentPageIndex(), 2);
  EXPECT_FLOAT_EQ(content->Object()->Child(2)->Place()->LocalScale().x, 1.1f);
  EXPECT_FLOAT_EQ(content->Object()->Child(4)->Place()->LocalScale().x, 1);
  pages->OnBeginDrag();
  view->SetPosition({0, 0.6f});
  window->Object()->SetActive(false);  // no drag ends there
  window->Object()->SetActive(true);
  EXPECT_NEAR(view->Position().y, 0.5f, 0.001f);
}

TEST_F(Widgets, TheYearsTurnInARing) {
  using Years = YearItemController;
  Years::AdjustYearStrings(1800);
  EXPECT_EQ(Years::GetYear(0), -1);
  EXPECT_EQ(Years::GetYear(-1), 1940);
  Years::AdjustYearStrings(1990);
  Years::AdjustYearStrings(1800);
  EXPECT_EQ(Years::GetYear(0), -1) << "the last player's year was known";
  Years::AdjustYearStrings(1990);
  EXPECT_EQ((std::vector{Years::GetYear(-1), Years::GetYear(0), Years::GetYear(1)}), (std::vector{1991, 1990, 1989}));
  EXPECT_EQ(std::ranges::count(Years::yearStrings(), "- -"), 0);
}

TEST_F(Widgets, ABackgroundCoversTheScreenWhateverItsShape) {
  const int height = Display::Height(), width = Display::Width();
  for (auto [shape, across] : {std::pair{Vector2(4.f * width, height), true}, {Vector2(width, 4.f * height), false}}) {
    auto picture = Rectangle::New("Background", {})->Object()->Add<Image>();
    Asset<Texture> texture = Texture::Create(Round(shape.x / 100), Round(shape.y / 100));
    picture->SetSprite(Sprite::Create(texture, {0, 0, shape.x / 100, shape.y / 100}, {}));
    picture->Object()->Add<BackGroundSizeAdjust>()->Resize();
    EXPECT_EQ(picture->Area()->SizeDelta(), across ? Vector2(10000, 100) : Vector2(100, 10000));
  }
}

TEST_F(Widgets, TextsOfEitherKindAreFound) {
  Ref<SceneObject> row = SceneObject::Make("Row");
  auto plain = SceneObject::Make("Plain", row)->Add<PlainText>();
  auto rich = SceneObject::Make("Rich", row)->Add<RichText>();
  for (const char* name : {"Plain", "Rich", "Nobody"}) UIUtility::SetTextInChild(row, name, name);
  UIUtility::SetTextInChild(row, -1, "nobody");
  EXPECT_EQ(plain->Text() + rich->Text(), "PlainRich");
}

TEST_F(Widgets, NumbersBecomeTexts) {
  EXPECT_EQ(UIUtility::GetFractionText(5, 3, true, true), "<color=#ff0000>5</color>/3");
  EXPECT_EQ(UIUtility::GetFractionText(2, 3, true, true), "2/3");
  EXPECT_EQ(UIUtility::GetTimeText(3725), "01:02:05");
  EXPECT_EQ(UIUtility::GetPercentText(12.5f), "12.50%");
}

TEST_F(Widgets, CombinedSpritesKeepTheirPlacesAndShareAMaterial) {
  Asset<Sprite> sprite = Sprite::Create(Texture::Create(2, 2), {0, 0, 2, 2}, {0, 0}, 2);
  std::vector<Ref<SceneObject>> objects{SceneObject::Make("First"), SceneObject::Make("Second")};
  for (Ref<SceneObject> object : objects) {
    object->SetActive(false);
    object->Place()->SetPosition({1, 0, 0});
    object->Add<SpriteCombineRenderer>()->info = {{sprite},
                                                  {0, 0},
                                                  {Colour()},
                                                  {0, 0},
                                                  {{0, 0, 0}, {5, 0, 0}},
                                                  {{1, 1, 1}, {1, 1, 1}},
                                                  {{}, {}},
                                                  Material::Make("Plain", {})};
    object->SetActive(true);
  }
  Frames();
  Ref<MeshDrawing> drawing = objects[0]->Get<MeshDrawing>();
  const Mesh& mesh = *drawing->Shape();
  EXPECT_EQ(mesh.Corners()[mesh.Triangles()[6]].position - mesh.Corners()[mesh.Triangles()[0]].position,
            Vector3(5, 0, 0));
  EXPECT_EQ(mesh.Corners()[0].position.x, -1);
  EXPECT_EQ(drawing->SharedMaterial(), objects[1]->Get<MeshDrawing>()->SharedMaterial());
}

}  // namespace
