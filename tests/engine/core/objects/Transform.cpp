#include "engine/core/objects/Transform.h"

#include "engine/Engine.h"

namespace {

class TransformTest : public EngineTest {};

void ExpectNear(Vector3 a, Vector3 b) {
  EXPECT_LT(Vector3::Distance(a, b), 1e-4f)
      << a.x << ", " << a.y << ", " << a.z << " is not " << b.x << ", " << b.y << ", " << b.z;
}

TEST_F(TransformTest, FollowsItsParents) {
  auto parent = SceneObject::Make("parent")->GetTransform(),
       child = SceneObject::Make("child", parent->Object())->GetTransform();
  child->SetLocalPosition({1, 0, 0});
  ExpectNear(child->Position(), {1, 0, 0});
  parent->SetLocalPosition({10, 0, 5});
  parent->SetLocalAngles({0, 0, 90});
  parent->SetLocalScale({2, 2, 1});
  ExpectNear(child->Position(), {10, 2, 5});
  ExpectNear(child->Angles(), {0, 0, 90});
  ExpectNear(child->WorldScale(), {2, 2, 1});
  child->SetPosition({10, 0, 7});
  ExpectNear(child->LocalPosition(), {0, 0, 2});
  ExpectNear(child->DirectionToWorld({1, 0, 0}), {0, 2, 0});
  ExpectNear(child->PointToLocal(child->PointToWorld({3, 4, 5})), {3, 4, 5});
}

TEST_F(TransformTest, MirrorsWithNegativeScale) {
  auto parent = SceneObject::Make("parent")->GetTransform(),
       child = SceneObject::Make("child", parent->Object())->GetTransform();
  parent->SetLocalScale({-1, 1, 1});
  child->SetLocalPosition({3, 1, 0});
  child->SetLocalAngles({0, 0, 30});
  ExpectNear(child->Position(), {-3, 1, 0});
  ExpectNear(child->Angles(), {0, 0, 330});
  ExpectNear(child->WorldScale(), {-1, 1, 1});
  child->SetAngles({0, 0, 90});
  ExpectNear(child->LocalAngles(), {0, 0, 270});
}

TEST_F(TransformTest, ReparentingKeepsWorldOrLocalPosition) {
  auto parent = SceneObject::Make("parent")->GetTransform(), child = SceneObject::Make("child")->GetTransform();
  parent->SetPosition({5, 5, 0});
  parent->SetAngles({0, 0, 45});
  parent->SetLocalScale({0.3f, 0.3f, 0.3f});
  child->SetPosition({1, 2, 3});
  child->SetLocalScale({-2, 2, 2});
  for (int times = 0; times < 1000; ++times) {
    child->Object()->SetParent(parent->Object(), Keep::World);
    ExpectNear(child->Position(), {1, 2, 3});
    child->Object()->SetParent({}, Keep::World);
  }
  ExpectNear(child->Angles(), {0, 0, 0});
  ExpectNear(child->LocalScale(), {-2, 2, 2});
  child->Object()->SetParent(parent->Object(), Keep::Local);
  ExpectNear(child->LocalPosition(), {1, 2, 3});
  EXPECT_NE(child->Position(), Vector3(1, 2, 3));
}

}  // namespace
