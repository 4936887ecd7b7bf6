#include "engine/Engine.h"
#include "engine/draw/Display.h"
#include "engine/world/BoxCollider.h"
#include "engine/world/PolygonCollider.h"
#include "engine/world/SceneRoot.h"

namespace {

class WorldTest : public EngineTest {
 protected:
  static Ref<BoxCollider> Box(Vector3 at, Vector2 size, Ref<SceneObject> parent = {}) {
    Ref<BoxCollider> box = SceneObject::Make("Box", parent)->Add<BoxCollider>();
    box->GetTransform()->SetPosition(at);
    box->SetSize(size);
    return box;
  }
};

TEST_F(WorldTest, PolygonColliderSupportsHolesAndMirroring) {
  Ref<PolygonCollider> ring = SceneObject::Make("Ring")->Add<PolygonCollider>();
  ring->SetPath(0, {{0, 0}, {4, 0}, {4, 4}, {0, 4}});
  ring->SetPath(1, {{1, 1}, {3, 1}, {3, 3}, {1, 3}});
  ring->SetOffset({1, 0});
  ring->GetTransform()->SetLocalScale({-1, 1, 1});
  const std::pair<Vector2, bool> cases[] = {{{-1.5f, 2}, true}, {{-3, 2}, false},   {{-5, 4}, true},
                                            {{-2, 2}, true},    {{1.5f, 2}, false}, {{-0.5f, 2}, false}};
  for (auto [point, inside] : cases) EXPECT_EQ(ring->Contains(point), inside) << point.x << ", " << point.y;
}

TEST_F(WorldTest, RaycastReturnsNearestColliderOfItsLayers) {
  Ref<BoxCollider> far = Box({10, 0}, {2, 2}), near = Box({5, 0}, {2, 2});
  EXPECT_EQ(CastRay({}, {3, 0}, Layers::All)->point, Vector2(4, 0));
  EXPECT_EQ(CastRay({5, 0}, {1, 0}, Layers::All)->distance, 0);
  EXPECT_FALSE(CastRay({}, {1, 0}, Layers::All, 3));
  EXPECT_FALSE(CastRay({}, {-1, 0}, Layers::All));
  near->Object()->SetLayer(1);
  EXPECT_EQ(CastRay({}, {1, 0}, 1)->collider->Id(), far->Id());
  EXPECT_EQ(Allocations([] { CastRay({}, {1, 0}, Layers::All); }), 0);
  far->Object()->Destroy();
  EXPECT_FALSE(CastRay({}, {1, 0}, 1));
}

TEST_F(WorldTest, FrontColliderIsNearestThenLastInHierarchy) {
  Ref<Camera> camera = SceneObject::Make("Camera")->Add<Camera>();
  Ref<SceneObject> room = SceneObject::Make("Room");
  Ref<BoxCollider> first = Box({0, 0, 1}, {2, 2}, room), second = Box({0, 0, 1}, {2, 2}, room);
  Ref<BoxCollider> floor = Box({0, 0, 9}, {8, 8}, room);
  auto front = [&] { return FrontCollider(*camera, Display::Area().Centre(), Layers::All)->Id(); };
  EXPECT_EQ(front(), second->Id());
  second->Object()->SetIndex(0);
  EXPECT_EQ(front(), first->Id());
  first->SetEnabled(false);
  second->Object()->SetActive(false);
  EXPECT_EQ(front(), floor->Id());
}

TEST_F(WorldTest, CoverOffsetCoversAreaOrCentresContent) {
  EXPECT_EQ(CoverOffset({0, 0, 10, 10}, {2, 2, 4, 4}), Vector2(0, 0));
  EXPECT_EQ(CoverOffset({0, 0, 10, 10}, {-1, 8, 4, 4}), Vector2(-1, 2));
  EXPECT_EQ(CoverOffset({0, 0, 10, 10}, {0, 0, 14, 4}), Vector2(2, 0));
}

}  // namespace
