#include "engine/Engine.h"
#include "engine/core/objects/Template.h"
#include "engine/draw/Display.h"
#include "engine/draw/meshes/Mesh.h"
#include "engine/files/text/Json.h"
#include "engine/ui/EndlessList.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextGraphic.h"
#include "engine/ui/Toggle.h"
#include "ui/UIUtility.h"
#include "ui/sprites/SpriteCombineRenderer.h"
#include "ui/widgets/Fitters.h"
#include "ui/widgets/MemoryBookScrollGesture.h"
#include "ui/widgets/MonthItemController.h"
#include "ui/widgets/RectTransformPivotUtility.h"
#include "ui/widgets/ScrollAnimation.h"
#include "ui/widgets/ScrollController.h"
#include "ui/widgets/UguiScrollCentering.h"
#include "ui/widgets/YearItemController.h"

namespace {

using Widgets = EngineTest;

TEST_F(Widgets, ANewPivotLeavesTheRectangleWhereItIs) {
  Ref<Rectangle> area = Rectangle::New("Turned", {});
  area->GetTransform()->SetLocalAngles({0, 0, 30});
  area->GetTransform()->SetLocalScale({2, 3, 1});
  Vector3 corner = area->WorldCorners()[2];
  RectTransformPivotUtility::SetPivotInDoTween(area, {0.5f, 0});
  RectTransformPivotUtility::SetPivotInDoTween(area, {1, 1});
  EXPECT_EQ(area->Pivot(), Vector2(0.5f, 0));
  EXPECT_LT(Vector3::Distance(area->WorldCorners()[2], corner), 0.001f);
}

TEST_F(Widgets, ScrollingStopsAtFirstAndLastPage) {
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
  EXPECT_NEAR(view->NormalizedPosition().y, 0, 0.001f);
  view->SetNormalizedPosition({0, 0.6f});
  Frames(30);
  EXPECT_EQ(pages->GetCurrentPageIndex(), 2);
  EXPECT_FLOAT_EQ(content->Object()->Child(2)->GetTransform()->LocalScale().x, 1.1f);
  EXPECT_FLOAT_EQ(content->Object()->Child(4)->GetTransform()->LocalScale().x, 1);
  pages->OnBeginDrag();
  view->SetNormalizedPosition({0, 0.6f});
  // The list is hidden while a finger drags it, so it gets no event for the end of the drag. It must move to the
  // nearest page anyway.
  window->Object()->SetActive(false);
  window->Object()->SetActive(true);
  EXPECT_NEAR(view->NormalizedPosition().y, 0.5f, 0.001f);
}

/// Creates a list with ten entries, of which two are visible.
Ref<ScrollAnimation> NewRanking() {
  Ref<Rectangle> window = Rectangle::New("Window", {}), content = Rectangle::New("Content", window);
  window->SetSize({100, 200});
  content->SetSize({100, 1000});
  for (int place = 0; place < 10; ++place) {
    Ref<Rectangle> entry = Rectangle::New("Entry", content);
    entry->SetAnchoredPosition({0, 450 - 100.f * static_cast<float>(place)});
    Rectangle::New("Root", entry);
  }
  window->Object()->Add<ScrollView>()->SetContent(content);
  auto ranking = window->Object()->Add<ScrollAnimation>();
  ranking->Content = content->Object();
  return ranking;
}

TEST_F(Widgets, ListIsElasticAgainHoweverScrollingEnds) {
  using Way = std::pair<const char*, std::function<void(ScrollAnimation&)>>;
  for (const auto& [name, leave] : {Way{"its end", [](auto&) {}},
                                    {"a finger", [](auto& list) { list.OnBeginDrag(); }},
                                    {"a jump", [](auto& list) { list.ScrollToIndex(1); }},
                                    {"an aligned jump", [](auto& list) { list.ScrollToIndexWithAlignment(1); }},
                                    {"a plain scroll", [](auto& list) { list.AnimateToIndex(1, {}); }},
                                    {"a second one", [](auto& list) { list.AnimateToIndexWithAlignment(1, {}, true); }},
                                    {"closing", [](auto& list) { list.SetEnabled(false); }}}) {
    Ref<ScrollAnimation> list = NewRanking();
    Ref<ScrollView> view = list->Object()->Get<ScrollView>();
    int ended = 0;
    list->AnimateToIndexWithAlignment(9, [&] { ++ended; }, true);
    Frames(5);
    EXPECT_EQ(view->MovementMode(), ScrollView::Movement::Free) << name;
    leave(*list);
    Frames(400);
    EXPECT_EQ(view->MovementMode(), ScrollView::Movement::Elastic) << name;
    EXPECT_EQ(ended, name == std::string_view("its end")) << name;
  }
}

TEST_F(Widgets, UnalignedScrollMovesDirectlyToEntry) {
  Ref<ScrollAnimation> list = NewRanking();
  list->AnimateToIndexWithAlignment(9, {}, true);
  Frames(400);
  const float begin = list->Object()->Get<ScrollView>()->NormalizedPosition().y;
  list->AnimateToIndex(1, {});
  Frames(1);
  EXPECT_GT(list->Object()->Get<ScrollView>()->NormalizedPosition().y, begin);
}

TEST_F(Widgets, RankingEntryMovesPastItsNeighbours) {
  Ref<ScrollAnimation> ranking = NewRanking();
  Ref<SceneObject> window = ranking->Object(), root = ranking->Content->Child(2)->Child("Root");
  std::string passed;
  ranking->RegeisterFun([&](Ref<Transform>, int place) { passed += std::to_string(place); });
  for (auto [from, to] : {std::pair{8, 10}, {-1, 2}}) ranking->DoMoveAniamtion(from, to, 0, 0);
  Frames(200);
  EXPECT_EQ(window->ChildCount(), 1) << "an entry moved to a place that does not exist";

  ranking->DoMoveAniamtion(7, 2, 10, 20);
  Ref<ScrollView> view = window->Get<ScrollView>();
  const Vector2 begin = view->NormalizedPosition();
  view->SetNormalizedPosition({0, 1});
  EXPECT_EQ(view->NormalizedPosition(), begin) << "the player can move the list during the animation";
  Frames(40);
  EXPECT_EQ(window->ChildCount(), 2);
  EXPECT_FALSE(root->Active());
  Frames(120);
  EXPECT_EQ(passed, "765432");
  EXPECT_EQ(window->ChildCount(), 1);
  EXPECT_TRUE(root->Active());
}

TEST_F(Widgets, YearListWrapsAround) {
  using Years = YearItemController;
  Years::AdjustYearStrings(1800);
  EXPECT_EQ(Years::GetYear(0), -1);
  EXPECT_EQ(Years::GetYear(-1), 1940);
  Years::AdjustYearStrings(1990);
  Years::AdjustYearStrings(1800);
  EXPECT_EQ(Years::GetYear(0), -1) << "the year of the last player was kept";
  Years::AdjustYearStrings(1990);
  EXPECT_EQ((std::vector{Years::GetYear(-1), Years::GetYear(0), Years::GetYear(1)}), (std::vector{1991, 1990, 1989}));
  EXPECT_EQ(std::ranges::count(Years::yearStrings(), "- -"), 0);
}

/// Tests of an album with five pages, each 100 units wide. The third page is open.
struct Album : Widgets {
  Ref<ScrollView> view;
  Ref<MemoryBookScrollGesture> book;
  void SetUp() override {
    Widgets::SetUp();
    Ref<Rectangle> window = Rectangle::New("Window", {}), content = Rectangle::New("Content", window);
    content->SetSize({500, 100});
    view = window->Object()->Add<ScrollView>();
    view->SetContent(content);
    view->SetAxes(true, false);
    view->SetInertia(false);
    book = window->Object()->Add<MemoryBookScrollGesture>();
    for (int page = 0; page < 5; ++page) book->Toggles.push_back(Rectangle::New("Mark", {})->Object()->Add<Toggle>());
    book->SwapeToPage(2);
    Frames(200);
  }
  int OpenPage() const {
    return static_cast<int>(std::ranges::find_if(book->Toggles, &Toggle::On, &Ref<Toggle>::Get) -
                            book->Toggles.begin());
  }
  void Drag(float to, float lastMove) {
    PointerEvent event;
    book->OnPointer(PointerKind::DragBegin, event);
    view->SetNormalizedPosition({to, 0});
    event.delta.x = lastMove;
    book->OnPointer(PointerKind::Drag, event);
    event.delta.x = 0;
    book->OnPointer(PointerKind::DragEnd, event);
  }
};

TEST_F(Album, ADragEndsOnTheNearestPageAndAFlickOnTheNext) {
  struct Case {
    int from;
    float to, lastMove;
    int page;
  };
  for (auto [from, to, lastMove, page] :
       {Case{2, 0.6f, 2, 2}, {2, 0.55f, -9, 3}, {2, 0.45f, 9, 1}, {2, 0.9f, 2, 4}, {0, 0, 20, 0}, {4, 1, -20, 4}}) {
    SCOPED_TRACE(to);
    book->SwapeToPage(from);
    Drag(to, lastMove);
    EXPECT_EQ(OpenPage(), page);
    Frames(200);
    EXPECT_NEAR(view->NormalizedPosition().x, page / 4.f, 0.001f);
  }
}

TEST_F(Album, AThumbThatSlowsDownStillTurnsThePage) {
  struct Case {
    const char* name;
    std::vector<float> moves;  // one per frame
    int page;
  };
  const std::vector<float> swipe{-20, -40, -50, -40, -20, -8, -2, -1, 0, 0}, rest(40), creeping(60, -2);
  std::vector<float> looks = swipe, peeks = swipe;
  looks.insert(looks.end(), rest.begin(), rest.end());
  for (float move : swipe) peeks.push_back(-move);
  for (const auto& [name, moves, page] :
       {Case{"swipe", swipe, 3}, {"stays to look", looks, 2}, {"peeks", peeks, 2}, {"creeps", creeping, 2}}) {
    book->SwapeToPage(2);
    PointerEvent event;
    book->OnPointer(PointerKind::DragBegin, event);
    for (float move : moves) {
      event.delta.x = move;
      book->OnPointer(PointerKind::Drag, event);
      Frames();
    }
    book->OnPointer(PointerKind::DragEnd, event);
    EXPECT_EQ(OpenPage(), page) << name;
  }
}

constexpr const char* Wheel = R"({
  "name": "Wheel", "components": [
    { "type": "Rectangle", "fields": { "sizeDelta": [100, 50] } },
    { "type": "ScrollView", "fields": { "content": "#content" } },
    { "type": "EndlessList", "fields": { "cell": "#cell", "total": -1 } }, { "type": "ScrollController" } ],
  "children": [ { "id": "content", "name": "Content", "components": [
      { "type": "Rectangle", "fields": { "anchorMin": [0, 1], "anchorMax": [1, 1], "pivot": [0.5, 1], "sizeDelta": [0, 0] } } ],
    "children": [ { "id": "cell", "name": "Cell", "components": [
      { "type": "Rectangle", "fields": { "sizeDelta": [100, 50] } }, { "type": "MonthItemController" } ] } ] } ] })";

TEST_F(Widgets, WheelSettlesOnEntryAfterAnyRelease) {
  MonthItemController::AdjustMonthStrings(5);
  Ref<SceneObject> object = Template::Read(Json::Parse(Wheel), "Wheel.prefab", LinkResolver())->Copy();
  Ref<ScrollView> view = object->Get<ScrollView>();
  Ref<Rectangle> content = view->Content();
  Ref<EndlessList> list = object->Get<EndlessList>();
  Ref<ScrollController> wheel = object->Get<ScrollController>();
  wheel->lsr = list;
  Frames(60);
  EXPECT_EQ(wheel->GetSelectMonth(), 5);
  content->SetAnchoredPosition({0, 130});  // as if a finger had stopped the list here
  Frames(2);
  EXPECT_EQ(wheel->GetSelectMonth(), 8);
  EXPECT_TRUE(list->IsAlignedToEntry());
  view->SetVelocity({0, 29});
  Frames(2);
  EXPECT_EQ(wheel->GetSelectMonth(), 9);
  view->SetVelocity({0, -60});
  Frames(90);
  EXPECT_EQ(wheel->GetSelectMonth(), 8);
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

TEST_F(Widgets, PlainAndRichTextChildrenAreFound) {
  Ref<SceneObject> row = SceneObject::Make("Row");
  auto plain = SceneObject::Make("Plain", row)->Add<PlainText>();
  auto rich = SceneObject::Make("Rich", row)->Add<RichText>();
  for (const char* name : {"Plain", "Rich", "Nobody"}) UIUtility::SetTextInChild(row, name, name);
  UIUtility::SetTextInChild(row, -1, "nobody");
  EXPECT_EQ(plain->Text() + rich->Text(), "PlainRich");
}

TEST_F(Widgets, NumbersAreFormattedAsText) {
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
    object->GetTransform()->SetPosition({1, 0, 0});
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
