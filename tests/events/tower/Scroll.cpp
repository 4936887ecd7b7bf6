/*
 * Drives a vertical list of floors, 440 units apart, through direct calls, timed scrolls and fed
 * pointer events. A test opens the list with a count and a floor, moves it, and compares the
 * selected floor in onLine with the cells that exist at that moment. PlainFloor::bound and
 * list->told keep running totals, so tests compare them with a value read earlier. Floor numbers
 * run against item numbers: floor 0 belongs to the last item, and a positive MoveBy leads towards
 * it.
 */
#include <numeric>

#include "engine/Engine.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollBar.h"
#include "events/tower/FloorList.h"

namespace {

struct TowerScrollTest : EngineTest {
  void SetUp() override {
    EngineTest::SetUp();
    list = std::make_unique<FloorList>();
  }
  // Releases the list while the engine is still set up, in the reverse order of SetUp.
  void TearDown() override {
    list = nullptr;
    EngineTest::TearDown();
  }
  static std::vector<int> Row(int first, int count) {
    std::vector<int> row(count);
    std::iota(row.begin(), row.end(), first);
    return row;
  }
  /// Checks that the cells are in the order of their entries, without gaps.
  void ExpectWhole() {
    const auto entries = list->Entries();
    // ItemTypeEnd is exclusive, so a start of 3 and an end of 10 require exactly the entries 3 to
    // 9. With no entries the loop below is skipped, and entries[0] is not read.
    EXPECT_EQ(entries, Row(list->view->ItemTypeStart(), list->view->ItemTypeEnd() - list->view->ItemTypeStart()));
    for (int entry : entries) {
      const Rect box = list->view->GetBounds4Item(entry);
      const Rect first = list->view->GetBounds4Item(entries[0]);
      // Tops decrease as entries increase: the cell two entries after the first must start 880
      // units below it.
      EXPECT_NEAR(first.Top() - box.Top(), 440.0f * static_cast<float>(entry - entries[0]), 0.01f);
    }
  }
  // Runs one frame after the event, so that each press, move and release is handled in a frame of
  // its own.
  void Finger(RawPointer::Kind kind, float y) {
    Pointers::Feed({.kind = kind, .position = {960, y}});
    Frames(1);
  }
  std::unique_ptr<FloorList> list;
};

TEST_F(TowerScrollTest, OpenJumpAndScrollSelectSameFloor) {
  for (int floor : {0, 1, 5, 10, 11}) {
    SCOPED_TRACE(floor);
    list->Open(12, floor);
    EXPECT_EQ(list->onLine, floor);
    ExpectWhole();
    // Goes to the mirrored floor first, for example 10 for floor 1. With 12 floors the two are
    // never equal, so the jump back always has a distance to cover.
    list->view->SetCellCenter(11 - floor);
    list->view->SetCellCenter(floor);
    list->view->NotifyMove();
    EXPECT_EQ(list->onLine, floor);
    EXPECT_EQ(list->Entries().size(), 7u);
    ExpectWhole();
    // Floor 6 is not among the tested floors, so the scroll below has to travel, upwards for some
    // floors and downwards for others.
    list->view->SetCellCenter(6);
    list->view->ScrollToCellFromEnd(floor, 0.5f, {});
    Frames(60);
    EXPECT_EQ(list->onLine, floor) << "the wrong floor was chosen between two floors";
    ExpectWhole();
  }
}

TEST_F(TowerScrollTest, ShortListIsRefilledByEachJump) {
  list->Open(3, 1);
  EXPECT_EQ(list->Entries(), Row(0, 3));
  const int before = PlainFloor::bound;
  list->view->SetCellCenter(2);
  EXPECT_EQ(list->Entries(), Row(0, 3));
  // All three cells are bound again by the jump, although the same three entries stay visible.
  EXPECT_EQ(PlainFloor::bound, before + 3);
  list->Open(0, 0);
  EXPECT_TRUE(list->Entries().empty());
  // An empty list must also get through its frame updates, not just through Open.
  Frames(3);
}

TEST_F(TowerScrollTest, SteadyScrollDoesNotAllocateAndBindsPassedCells) {
  // Each direction takes 60 + 440 steps of 30 units, about 34 floors. From floor 90 the list
  // reaches about floor 56 and returns, so neither end disturbs the count.
  list->Open(100, 90);
  Log::SetMinimumKind(LogKind::Warning);
  for (float way : {30.0f, -30.0f}) {
    // These moves come before the measurement, so that memory taken once at the start of a
    // movement is not counted.
    for (int warm = 0; warm < 60; ++warm) list->MoveBy(way);
    const int bound = PlainFloor::bound, told = list->told;
    const int taken = Allocations([&] {
      for (int step = 0; step < 440; ++step) list->MoveBy(way);  // scrolls past 30 floors
    });
    EXPECT_EQ(taken, 0);
    // 440 steps of 30 units make 13200, or 30 floors of 440. The tolerance of 3 allows for where
    // the edges of the view happen to lie between cells.
    EXPECT_NEAR(PlainFloor::bound - bound, 30, 3);
    EXPECT_EQ(list->told - told, 440);
    ExpectWhole();
  }
  Log::SetMinimumKind(LogKind::Info);
}

TEST_F(TowerScrollTest, OneLargeMoveRecyclesSeveralCellsAndStopsAtTheEnds) {
  list->Open(20, 10);
  list->MoveBy(3 * 440);
  EXPECT_EQ(list->onLine, 7);
  ExpectWhole();
  list->MoveBy(30 * 440);
  // The move asks for 30 floors when 7 are left. The item range must stop at the count of 20,
  // which is where floor 0 lies.
  EXPECT_EQ(list->view->ItemTypeEnd(), 20);
  Frames(240);
  EXPECT_EQ(list->onLine, 0) << "the list did not spring back";
}

TEST_F(TowerScrollTest, SpringBackEndsAndListBecomesIdle) {
  list->Open(12, 0);
  // Floor 0 is already at the end, so this pushes the list 300 units beyond it.
  list->MoveBy(300);
  Frames(300);
  const float rest = list->view->content->AnchoredPosition().y;
  const int told = list->told, passes = layout::PassCount();
  Frames(60);
  EXPECT_EQ(list->told, told);
  EXPECT_EQ(layout::PassCount(), passes);
  // The comparison is exact on purpose: a list that still creeps by tiny amounts is not idle.
  EXPECT_EQ(list->view->content->AnchoredPosition().y, rest);
  EXPECT_EQ(list->view->velocity().y, 0);
}

TEST_F(TowerScrollTest, ScrollCallbackRunsOnceAndMayStartNextScroll) {
  list->Open(40, 20);
  std::string heard;
  auto scroll = [&](int floor, Callback<void()> then) { list->view->ScrollToCellFromEnd(floor, 0.2f, then); };
  scroll(22, [&] {
    heard += "a";
    // The length check bounds the number of scrolls started here, should this callback be called
    // over and over.
    if (heard.size() < 9) scroll(24, [&] { heard += "b"; });
  });
  Frames(60);
  EXPECT_EQ(heard, "ab");
  EXPECT_EQ(list->onLine, 24);

  scroll(10, [&] { heard += "c"; });
  Frames(3);
  // The earlier scroll has had only three frames. Its callback is expected inside this call,
  // before another frame runs.
  scroll(30, [&] { heard += "d"; });
  EXPECT_EQ(heard, "abc") << "the callback of the earlier scroll was not called";
  Frames(60);
  EXPECT_EQ(heard, "abcd");
  EXPECT_EQ(list->onLine, 30);

  // Floors 0 to 39 exist, so 40 is out of range, while the next call has a valid floor but no
  // duration. Neither callback may run, even after 30 more frames.
  scroll(40, [&] { heard += "outside"; });
  list->view->ScrollToCellFromEnd(5, 0, [&] { heard += "jump"; });
  Frames(30);
  EXPECT_EQ(heard, "abcd");

  scroll(10, [&] { heard += "e"; });
  Frames(3);
  list->view->SetCellCenter(20);
  EXPECT_EQ(heard, "abcde") << "the callback was not called after a jump";
  // Gives the interrupted scroll time to show itself: if it still ran, the list would leave floor
  // 20 for floor 10.
  Frames(60);
  list->view->NotifyMove();
  EXPECT_EQ(list->onLine, 20);
}

TEST_F(TowerScrollTest, DraggedListStretchesPastEndAndCoasts) {
  list->view->Object()->Add<Image>();
  list->view->Object()->Root()->Add<PointerCaster>();
  list->Open(12, 0);
  Frames(2);
  using Kind = RawPointer::Kind;
  const float before = list->view->content->AnchoredPosition().y;
  Finger(Kind::Press, 400);
  Finger(Kind::Move, 430);
  Finger(Kind::Move, 850);
  // The finger travels 450 units, from 400 to 850, but the list is already at its end and may
  // follow by only 100 to 200.
  const float pulled = list->view->content->AnchoredPosition().y - before;
  EXPECT_GT(pulled, 100);
  EXPECT_LT(pulled, 200) << "the list moves too far beyond its end";
  // A frame of length zero, in which a speed computed as distance by time would divide by zero.
  Frames(1, 0);
  EXPECT_TRUE(std::isfinite(list->view->velocity().y)) << "a frame without length made the speed infinite";
  Finger(Kind::Release, 850);
  Frames(200);
  EXPECT_EQ(list->onLine, 0);

  Finger(Kind::Press, 700);
  // Moves from 690 down to 410 in eight steps of 40. The release at 410 repeats the last position,
  // so it adds no movement of its own.
  for (float y = 690; y > 400; y -= 40) Finger(Kind::Move, y);
  Finger(Kind::Release, 410);
  EXPECT_LT(list->view->velocity().y, -500);
  Frames(400);
  EXPECT_EQ(list->view->velocity().y, 0);
  EXPECT_GT(list->onLine, 0);
}

TEST_F(TowerScrollTest, NormalizedScrollPositionCanBeReadAndSet) {
  list->Open(12, 11);
  for (float share : {0.0f, 0.3f, 1.0f}) {
    list->view->SetVerticalNormalizedPosition(share);
    EXPECT_NEAR(list->view->verticalNormalizedPosition(), share, 0.001f);
  }
  // The last share set was 1, which stands for the end of the list, so the item range reaches the
  // count.
  EXPECT_EQ(list->view->ItemTypeEnd(), 12);
  list->Open(0, 0);
  // An empty list has no length to take a share of; the expected answer is the fixed middle value.
  EXPECT_EQ(list->view->verticalNormalizedPosition(), 0.5f);
}

TEST_F(TowerScrollTest, ScrollBarShowsVisiblePartAndHidesWhenUnneeded) {
  const auto area = Rectangle::New("Bar", Rectangle::GetOrAddOn(*list->view->Object()->Root()->Get<Canvas>()));
  area->SetSizeDelta({100, 1000});
  area->Object()->Add<Image>();
  area->Object()->Root()->Add<PointerCaster>();
  const auto bar = area->Object()->Add<ScrollBar>();
  list->view->SetVerticalScrollbar(bar);
  list->view->verticalScrollbarVisibility =
      PocketBuilding::PocketCustomVerticalScrollRect::ScrollbarVisibility::AutoHide;
  list->Open(12, 11);
  Frames(2);
  // A view of 420 units over 12 * 440 = 5280 units of content gives about 0.08.
  EXPECT_NEAR(bar->VisibleFraction(), 420.0f / (12 * 440), 0.001f);
  const float top = bar->Value();

  using Kind = RawPointer::Kind;
  // The handle is about 80 units long on this bar of 1000, so the press lands near 990, half a
  // handle below 1030. Dragging down to 50 then covers nearly the whole bar.
  Finger(Kind::Press, 1030 - 1000 * bar->VisibleFraction() / 2);
  Finger(Kind::Move, 600);
  Finger(Kind::Move, 50);
  Finger(Kind::Release, 50);
  EXPECT_GT(bar->Value(), top + 0.9f);
  EXPECT_EQ(list->onLine, 0) << "the scroll bar did not report the floor";

  list->Open(0, 0);
  Frames(2);
  EXPECT_FALSE(bar->Object()->Active());
}

}  // namespace
