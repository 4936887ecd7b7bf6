/*
 * Checks how rectangles, canvases and layout groups arrive at their sizes and positions, and when
 * they do the work. Most numbers follow from two rules: a stretched rectangle's size is its
 * parent's size plus its own size delta, and local positions count from the parent's pivot. Some
 * tests call layout::Now and read the result at once, while others run whole frames, because
 * layout is also a step of the frame. The last test counts allocations, meshes and layout passes
 * around a frame in which no size changes.
 */
#include "engine/ui/Rectangle.h"

#include "engine/Engine.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/motion/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroups.h"

namespace {

struct RectangleTest : EngineTest {
  // Sets the size delta only. Tests pass {} for rectangles that get their size from their anchors
  // or from a layout.
  Ref<Rectangle> Make(const char* name, Ref<Rectangle> parent, Vector2 size) {
    Ref<Rectangle> made = Rectangle::New(name, parent);
    made->SetSizeDelta(size);
    return made;
  }
};

TEST_F(RectangleTest, ChildStretchesImmediatelyWithParent) {
  Ref<Rectangle> parent = Make("Parent", nullptr, {200, 100});
  Ref<Rectangle> child = Make("Child", parent, {-20, -10});
  // With the anchors at opposite corners, the size delta is added to the parent's size: 200 - 20 =
  // 180 and 100 - 10 = 90.
  child->SetAnchorMin({0, 0}), child->SetAnchorMax({1, 1});
  EXPECT_EQ(child->Size(), Vector2(180, 90));
  child->SetPivot({0, 0});  // keeps the anchored position, so the rectangle's corners move
  EXPECT_EQ(child->GetTransform()->LocalPosition(), Vector3(-100, -50));
  // No frame runs before the checks, so the child must follow at once: 400 - 20 = 380, with its
  // left edge at -400 / 2 = -200.
  parent->SetSizeDelta({400, 100});
  EXPECT_EQ(child->Size(), Vector2(380, 90));
  EXPECT_EQ(child->WorldCorners()[0], Vector3(-200, -50));
}

TEST_F(RectangleTest, ReparentedRectangleKeepsItsSize) {
  Ref<Rectangle> cell = Make("Cell", nullptr, {112, 112}), board = Make("Board", nullptr, {900, 900});
  Ref<Rectangle> piece = Make("Piece", cell, {});
  piece->SetAnchorMin({0, 0}), piece->SetAnchorMax({1, 1});
  cell->SetAnchoredPosition({50, 20});
  Vector3 before = piece->WorldCorners()[0];
  // Keep::World has to preserve the size as well as the place. The anchors now span a parent of
  // 900, so the size delta must become 112 - 900.
  piece->Object()->SetParent(board->Object(), Keep::World);
  EXPECT_EQ(piece->Size(), Vector2(112, 112));
  EXPECT_LT(Vector3::Distance(piece->WorldCorners()[0], before), 0.001f);
  piece->Object()->SetParent(cell->Object(), Keep::Local);  // a size of 112 in a parent of 900 is stored as -788
  EXPECT_EQ(piece->Size(), Vector2(112 - 788, 112 - 788));
}

TEST_F(RectangleTest, ACanvasFillsItsCamera) {
  Display::SetSize(2400, 1080);
  Ref<Camera> camera = SceneObject::Make("Camera")->Add<Camera>();
  camera->GetTransform()->SetPosition({3, 4, -10});
  Ref<SceneObject> object = SceneObject::Make("Canvas");
  Ref<Canvas> canvas = object->Add<Canvas>();
  Ref<CanvasScaler> scaler = object->Add<CanvasScaler>();
  canvas->SetCamera(camera);
  EXPECT_EQ(Round(canvas->Size().x), 2400);
  EXPECT_EQ(Round(canvas->Size().y), 1080);
  // With a match of 0 only the width counts. The canvas is 1920 units wide on 2400 pixels, a scale
  // of 1.25, and its corner must still land on the corner of the screen.
  scaler->SetMatch(0);
  EXPECT_EQ(Round(canvas->Size().x), 1920);
  Vector3 corner = object->Get<Rectangle>()->WorldCorners()[2], screen = camera->WorldToScreen(corner);
  EXPECT_NEAR(screen.x, 2400, 0.5f);
  EXPECT_NEAR(screen.y, 1080, 0.5f);
  Vector2 size = canvas->Size(), local;
  // A reference of zero gives no usable scale, so the canvas must keep the size it had.
  scaler->SetReference({});
  EXPECT_EQ(canvas->Size(), size);
  ASSERT_TRUE(object->Get<Rectangle>()->ScreenToLocal({1200, 540}, camera, local));
  EXPECT_NEAR(local.x, 0, 0.01f);
  Display::SetSize(1920, 1080);
}

TEST_F(RectangleTest, GridAndColumnLayoutsPlaceChildrenImmediately) {
  Ref<Rectangle> board = Make("Board", nullptr, {500, 500});
  Ref<GridLayout> grid = board->Object()->Add<GridLayout>();
  grid->SetCellSize({100, 100});
  // Cells start at the lower right and fill a row first. Three cells in two columns form a block
  // of 200 by 200 in the middle of the board, so the first is at (50, -50), the second to its left
  // and the third above the first.
  grid->SetStart(Corner::LowerRight, true);
  grid->SetLimit(GridLayout::Limit::Columns, 2);
  grid->SetAlignment({0.5f, 0.5f});
  std::vector<Ref<Rectangle>> cells;
  for (int i = 0; i < 3; ++i) cells.push_back(Make("Cell", board, {}));
  layout::Now(board);
  EXPECT_EQ(cells[0]->GetTransform()->LocalPosition(), Vector3(50, -50));
  EXPECT_EQ(cells[1]->GetTransform()->LocalPosition(), Vector3(-50, -50));
  EXPECT_EQ(cells[2]->GetTransform()->LocalPosition(), Vector3(50, 50));

  Ref<Rectangle> list = Make("List", nullptr, {100, 10});
  // With the pivot at the top, children lie at negative heights. The list becomes 30 + 5 + 40 = 75
  // high, and the centre of the second child is at -(30 + 5 + 20) = -55.
  list->SetPivot({0.5f, 1});
  list->Object()->Add<ColumnLayout>()->SetSpacing(5);
  list->Object()->Add<SizeFitter>()->SetFit(false, true);
  Ref<Rectangle> first = Make("First", list, {100, 30}), second = Make("Second", list, {100, 40});
  Frames(1);
  EXPECT_EQ(list->Size().y, 75);
  EXPECT_EQ(second->GetTransform()->LocalPosition().y, -55);
  // An inactive child takes up neither height nor spacing, which leaves the 40 of the second one.
  first->Object()->SetActive(false);
  Frames(1);
  EXPECT_EQ(list->Size().y, 40);
}

TEST_F(RectangleTest, LayoutRepeatsUntilAllSizesSettle) {
  Ref<Rectangle> row = Make("Row", nullptr, {500, 50}), list = Make("List", row, {100, 10});
  row->Object()->Add<RowLayout>()->SetAlignment({0, 0.5f});
  list->Object()->Add<ColumnLayout>();
  // The row places its children first, by the old width of the list. Then the SizeFitter changes this width, so the row
  // must place its children again.
  list->Object()->Add<SizeFitter>()->SetFit(true, true);
  Make("Entry", list, {300, 30});
  // The row starts at -250 and the fitted list takes 300 of it. Half of this rectangle's own width
  // is 10, so its centre must end at 60.
  Ref<Rectangle> last = Make("Last", row, {20, 20});
  layout::Now(row);
  EXPECT_EQ(list->Size(), Vector2(300, 30));
  EXPECT_EQ(last->GetTransform()->LocalPosition(), Vector3(-250 + 300 + 10, 0));
  Ref<Rectangle> panel = Make("Panel", nullptr, {});
  row->Object()->SetParent(panel->Object(), Keep::Local);
  list->Object()->SetActive(false);
  layout::Now(panel);  // the panel has no layout component, but the row in it must be updated
  EXPECT_EQ(last->GetTransform()->LocalPosition(), Vector3(-240, 0));
}

TEST_F(RectangleTest, DestroyedGroupDoesNotBreakLayout) {
  Ref<Rectangle> list = Make("List", nullptr, {100, 10});
  list->Object()->Add<ColumnLayout>();
  Make("Entry", list, {100, 30});
  Frames(1);
  // Destroys the list between two steps of the frame: the deletion of destroyed objects, which comes first, and the
  // layout. The layout must cope with a destroyed list.
  Sequence().Call([=] { list->Object()->Destroy(); });
  Frames(2);
  EXPECT_FALSE(list);
}

// The components are added by name while the object is inactive, so none of them starts before
// SetActive(true). The reference is empty right after that call, which means that the object is
// destroyed during it, and the components must cope with that.
TEST_F(RectangleTest, ComponentsCanWakeOnDestroyedObject) {
  Ref<SceneObject> object = SceneObject::Make("Root");
  object->SetActive(false);
  for (const char* type : {"SecondCopy", "Canvas", "CanvasScaler", "Image", "RichText", "RectangleMask", "RowLayout",
                           "SizeFitter", "ScrollView", "Button"})
    object->Add(type);
  object->SetActive(true);
  EXPECT_FALSE(object);
  Frames(2);
}

TEST_F(RectangleTest, AnUnchangedFrameBuildsNothing) {
  Ref<Camera> camera = SceneObject::Make("Camera")->Add<Camera>();
  Ref<SceneObject> root = SceneObject::Make("Canvas");
  root->Add<Canvas>()->SetCamera(camera);
  Ref<Image> image = SceneObject::Make("Image", root)->Add<Image>();
  // These frames build the mesh and settle the layout. The counters are read after them, so that
  // this first work isn't counted.
  Frames(3);
  int meshes = Graphic::MeshesBuilt(), passes = layout::PassCount();
  image->GetTransform()->SetLocalPosition({30, 0});  // neither a new position nor a new alpha rebuilds the mesh
  image->SetAlpha(0.5f);
  EXPECT_EQ(Allocations([&] { Frames(1); }), 0);
  EXPECT_EQ(Graphic::MeshesBuilt(), meshes);
  EXPECT_EQ(layout::PassCount(), passes);
  image->Area()->SetPivot({0, 0});  // moves the corners, so the mesh is rebuilt
  Frames(1);
  EXPECT_EQ(Graphic::MeshesBuilt(), meshes + 1);
}

}  // namespace
