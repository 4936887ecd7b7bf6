#include "engine/draw/DrawList.h"

#include "engine/Engine.h"
#include "engine/draw/Window.h"

namespace {

using DrawListTest = EngineTest;

/// A single draw call with thousands of small triangles must draw all of them.
TEST_F(DrawListTest, LongDrawCallPaintsAllTriangles) {
  constexpr int Across = 80, Down = 60, Count = 4002;
  Window window("test", Across, Down, true);
  const auto plain = Material::Make(
      "Test", Shader::Read("shader Test\n_MainTex texture white\n---\nvec4 Shade() { return colour; }", "test"));
  std::vector<Vertex> corners;
  for (int pixel = 0; pixel < Count; ++pixel)
    for (const Vector2 corner : {Vector2(0, 0), Vector2(1.2f, 0), Vector2(0, 1.2f)})
      corners.push_back({{(static_cast<float>(pixel % Across) + corner.x) * 2 / Across - 1,
                          (static_cast<float>(pixel / Across) + corner.y) * 2 / Down - 1, 0}});

  Graphics::SetTarget(0, {0, 0, Across, Down});
  Graphics::Clear({0, 0, 0, 1});
  DrawList list;
  list.Add({&*plain}, corners, Matrix());
  list.Flush({});
  const Picture seen = Graphics::ReadScreen(Across, Down);
  int painted = 0;
  for (int pixel = 0; pixel < Across * Down; ++pixel) painted += seen.pixels[static_cast<size_t>(pixel) * 4] > 200;
  EXPECT_EQ(painted, Count);
}

}  // namespace
