#include "engine/Engine.h"
#include "engine/core/time/Workers.h"
#include "engine/world/PointGraph.h"
#include "engine/world/navigation/NavAgent.h"
#include "engine/world/navigation/NavSurface.h"

namespace {

std::vector<Vector2> Box(float left, float bottom, float right, float top) {
  return {{left, bottom}, {right, bottom}, {right, top}, {left, top}};
}

/// Two rooms of 6 × 6 that touch at x = 6. A door connects them near the top, and a table stands in the first room.
struct Navigation : EngineTest {
  void SetUp() override {
    EngineTest::SetUp();
    first = Room(0);
    table = SceneObject::Make("Table", first->Object())->Add<NavBlocker>();
    table->outline = Box(2, -1, 4, 4);
    door = SceneObject::Make("Door")->Add<NavLink>();
    door->from = {5.5f, 5}, door->to = {6.5f, 5};
    FramesUntil(first->Rebuild());
    FramesUntil(Room(6)->Rebuild());
    agent = SceneObject::Make("Agent")->Add<NavAgent>();
    agent->SetPosition({1, 1});
  }
  static Ref<NavSurface> Room(float left) {
    Ref<SceneObject> room = SceneObject::Make("Room");
    room->Add<NavFloor>()->outline = Box(left, 0, left + 6, 6);
    return room->Add<NavSurface>();
  }
  PathState PlanTo(Vector2 target) {
    agent->SetDestination(target);
    EXPECT_EQ(agent->PathStatus(), PathState::Pending);
    Frames(1, 0);
    return agent->PathStatus();
  }

  Ref<NavSurface> first;
  Ref<NavBlocker> table;
  Ref<NavLink> door;
  Ref<NavAgent> agent;
};

TEST_F(Navigation, AnAgentGoesAroundBlockersAndWaitsAtALink) {
  ASSERT_EQ(PlanTo({11, 1}), PathState::Complete);
  for (int frame = 0; frame < 300; ++frame) {
    Frames();
    ASSERT_FALSE((Rect{2, 0, 2, 4}.Contains(agent->PlannedPosition())));
  }
  EXPECT_EQ(Vector2(agent->PlannedPosition()), door->from);
  EXPECT_EQ(agent->CurrentLinkEnd(), Vector3(6.5f, 5, 276.6f));
  agent->CompleteLink();
  EXPECT_EQ(Allocations([&] { Frames(150); }), 0);
  EXPECT_EQ(Vector2(agent->PlannedPosition()), Vector2(11, 1));
}

TEST_F(Navigation, PathPlanningDoesNotAllocate) {
  ASSERT_EQ(PlanTo({1, 5}), PathState::Complete);
  EXPECT_EQ(Allocations([&] { PlanTo({11, 1}); }), 0);
  EXPECT_EQ(agent->PathStatus(), PathState::Complete);
}

TEST_F(Navigation, DisabledLinkEndsPathAtNearestPoint) {
  ASSERT_EQ(PlanTo({11, 1}), PathState::Complete);
  door->SetEnabled(false);
  Frames();
  ASSERT_EQ(agent->PathStatus(), PathState::Partial);
  EXPECT_LT(Vector2::Distance(*agent->PathEnd(), {5.8f, 1}), 0.15f);
}

TEST_F(Navigation, NavLinkWorksInOneDirectionOnly) {
  agent->SetPosition({11, 1});
  EXPECT_EQ(PlanTo({1, 1}), PathState::Partial);
  std::swap(door->from, door->to);
  EXPECT_EQ(PlanTo({1, 1}), PathState::Complete);
}

TEST_F(Navigation, TheEdgeOfABlockerCanBeReachedButNotItsInside) {
  EXPECT_EQ(PlanTo({1.95f, 2}), PathState::Complete);
  EXPECT_EQ(PlanTo({3, 2}), PathState::Partial);
}

TEST_F(Navigation, LaterNavMeshRebuildWins) {
  table->outline = Box(2, -1, 4, 7);
  Awaitable wall = first->Rebuild();
  table->Object()->SetActive(false);
  Awaitable none = first->Rebuild();
  FramesUntil(wall), FramesUntil(none);
  ASSERT_EQ(PlanTo({5, 1}), PathState::Complete);
  EXPECT_NEAR(agent->RemainingDistance(), 4, 0.2f);
}

TEST_F(Navigation, NewNavMeshIsUsableWhileWorkersAreBusy) {
  std::promise<void> relief;
  const std::shared_future<void> relieved = relief.get_future();
  for (int job = 0; job < 16; ++job) Workers::Run([relieved] { relieved.wait(); });
  Awaitable third = Room(20)->Rebuild();
  agent->SetPosition({21, 1});
  EXPECT_EQ(PlanTo({25, 5}), PathState::Complete);
  table->Object()->SetActive(false);
  Awaitable cleared = first->Rebuild();
  agent->SetPosition({1, 1});
  EXPECT_EQ(PlanTo({3, 2}), PathState::Complete);
  relief.set_value();
  FramesUntil(third), FramesUntil(cleared);
  EXPECT_EQ(agent->PathStatus(), PathState::Complete);
}

TEST_F(Navigation, NavSurfaceServesOnlyItsAgentTypesWhileActive) {
  first->Object()->SetActive(false);
  EXPECT_EQ(PlanTo({1, 5}), PathState::Invalid);
  first->Object()->SetActive(true);
  EXPECT_EQ(PlanTo({1, 5}), PathState::Complete);
  agent->SetAgentType(-1372625422);
  EXPECT_EQ(PlanTo({1, 5}), PathState::Invalid);
}

TEST_F(Navigation, AvoidingAgentPassesBesideOtherAgent) {
  SceneObject::Make("Other")->Add<NavAgent>()->SetPosition({9, 3});
  agent->avoidsOthers = true;
  agent->SetPosition({7, 3});
  PlanTo({11.5f, 3});
  float nearest = INFINITY;
  for (int frame = 0; frame < 150; ++frame, Frames())
    nearest = std::min(nearest, Vector2::Distance(agent->PlannedPosition(), {9, 3}));
  EXPECT_GT(nearest, 0.3f);
  EXPECT_EQ(agent->RemainingDistance(), 0);
}

TEST_F(Navigation, DamagedGraphFileIsRejected) {
  Ref<GraphHost> host = SceneObject::Make("Graphs")->Add<GraphHost>();
  host->Read("graph\npoint Lobby:sofa 1 -2.5 3\n");
  EXPECT_EQ(host->Graphs().at(0)->Find("Lobby:sofa")->position, Vector3(1, -2.5f, 3));
  for (const char* text : {"point a 1 2 3", "graph\npoint a 1 2", "graph\npoint a 1 2 x"}) {
    host->Read(text);
    EXPECT_TRUE(host->Graphs().empty() && TakeLogged("cannot hold")) << text;
  }
}

}  // namespace
