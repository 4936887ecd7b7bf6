/*
 * Checks the maths types against results worked out by hand, mostly at edges such as half turns,
 * touching shapes and empty ranges. No engine has to run for this.
 */
#include "engine/core/Maths.h"

#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "engine/core/Sort.h"

namespace {

void ExpectNear(Vector3 a, Vector3 b) { EXPECT_LT((a - b).Length(), 1e-4f) << a.x << " " << a.y << " " << a.z; }

TEST(Maths, EulerAnglesRotateInOrderAndReadBack) {
  ExpectNear(Quaternion::FromAngles({0, 0, 90}) * Vector3(1, 0, 0), {0, 1, 0});   // counter-clockwise on the screen
  ExpectNear(Quaternion::FromAngles({0, 90, 90}) * Vector3(0, 1, 0), {0, 0, 1});  // turns around z first, then around y
  struct Case {
    Vector3 set, read;
  };
  // Angles read back lie from 0 up to 360, so -190 becomes 170. With x at -90, y and z turn around
  // the same axis: 10 and 30 are read as 40 in y and 0 in z.
  for (auto [set, read] :
       {Case{{10, 20, 30}, {10, 20, 30}}, Case{{-10, 350, -190}, {350, 350, 170}}, Case{{90, 40, 0}, {90, 40, 0}},
        Case{{-90, 10, 30}, {270, 40, 0}}, Case{{0, 0, 360}, {0, 0, 0}}})
    ExpectNear(Quaternion::FromAngles(set).Angles(), read);
}

TEST(Maths, MatricesMovePointsAndInvert) {
  Matrix to = Matrix::Of({5, 6, 7}, Quaternion::FromAngles({0, 0, 90}), {2, 3, 4});
  // Scale comes first, then rotation, then the move: (1, 0, 0) becomes (2, 0, 0), then (0, 2, 0),
  // then (5, 8, 7). A direction skips the move.
  ExpectNear(to.Point({1, 0, 0}), {5, 8, 7});
  ExpectNear(to.Direction({0, 1, 0}), {-3, 0, 0});
  Matrix both = to * Matrix::Of({1, 2, 3}, Quaternion::FromAngles({30, 20, 10}), {-1, 1, 2});
  ExpectNear(both.Inverse().Point(both.Point({7, 8, 9})), {7, 8, 9});
  // A scale of 0 can't be undone, so the result is a default matrix.
  EXPECT_EQ(Matrix::Of({}, {}, {0, 1, 1}).Inverse(), Matrix());
}

TEST(Maths, AngleDifferencesTakeTheShortWay) {
  struct Case {
    float from, to, delta;
  };
  for (auto [from, to, delta] :
       {Case{350, 10, 20}, Case{10, 350, -20}, Case{0, 180, 180}, Case{0, 540, 180}, Case{0, -90, -90}})
    EXPECT_FLOAT_EQ(DeltaAngle(from, to), delta);
  // Goes half of the 20 degrees from 350 upwards; the result isn't wrapped to 0.
  EXPECT_FLOAT_EQ(LerpAngle(350, 10, 0.5f), 360);
  EXPECT_FLOAT_EQ(SignedAngle({1, 0}, {0, -1}), -90);
  EXPECT_FLOAT_EQ(MoveTowards(1, -5, 2), -1);
  EXPECT_FLOAT_EQ(MoveTowards(1, 2, 5), 2);
}

TEST(Maths, RaysRectsAndBoundsDetectIntersections) {
  Plane floor{{0, 1, 0}, -2};  // the plane y = 2
  EXPECT_FLOAT_EQ(*(Ray{{0, 5, 0}, {0, -1, 0}}).DistanceTo(floor), 3);
  EXPECT_FALSE((Ray{{0, 5, 0}, {0, 1, 0}}).DistanceTo(floor));
  EXPECT_FALSE((Ray{{0, 5, 0}, {1, 0, 0}}).DistanceTo(floor));
  // Rectangles that only share an edge, here x = 2, count as overlapping.
  EXPECT_TRUE((Rect{0, 0, 2, 2}).Overlaps({2, 1, 1, 1}));
  EXPECT_FALSE((Rect{0, 0, 2, 2}).Overlaps({2.1f, 1, 1, 1}));
  EXPECT_TRUE((Bounds{{0, 0, 0}, {2, 2, 2}}).Contains({1, -1, 0}));
}

TEST(Random, RandomNumbersStayWithinBounds) {
  Random random(7);
  int seen[3] = {};
  for (int i = 0; i < 1000; ++i) {
    // The upper bound is excluded: -1, 0 and 1 map to the places 0 to 2, and a 2 would write past
    // the array.
    ++seen[random.NextInt(-1, 2) + 1];
    float number = random.NextFloat(2, 3);
    EXPECT_TRUE(number >= 2 && number <= 3);
  }
  for (int count : seen) EXPECT_GT(count, 250);
  EXPECT_EQ(random.NextInt(5, 5), 5);
  // The width of this range doesn't fit into an int.
  int wide = random.NextInt(INT_MIN, INT_MAX);
  EXPECT_NE(wide, random.NextInt(INT_MIN, INT_MAX));
  EXPECT_EQ(Random(3).NextInt(0, 1000), Random(3).NextInt(0, 1000));
}

}  // namespace
