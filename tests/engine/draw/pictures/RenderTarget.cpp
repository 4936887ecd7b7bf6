#include "engine/draw/pictures/RenderTarget.h"

#include "content/Assets.h"
#include "engine/core/objects/Scenes.h"
#include "engine/draw/Display.h"

namespace {

struct RenderTargetTest : AssetsTest {
  void SetUp() override {
    AssetsTest::SetUp();
    Frames();
  }
  /// Takes a render target from the pool and gives it back. The returned handle becomes null when the pool frees the
  /// target.
  static Ref<RenderTarget> UseOnce(int width) {
    Asset<RenderTarget> target = RenderTarget::Acquire(width, 8, 0);
    RenderTarget::Release(target);
    return target;
  }
};

TEST_F(RenderTargetTest, IdleRenderTargetsAreReleasedOneByOne) {
  constexpr int AMinute = 3600;
  Ref<RenderTarget> idle = UseOnce(11), another = UseOnce(12);
  Asset<RenderTarget> lent = RenderTarget::Acquire(13, 8, 0);
  Frames(60);
  EXPECT_EQ(UseOnce(12), another) << "a render target in regular use was released";
  for (int frame = 0; idle && frame < AMinute; ++frame) Frames();
  EXPECT_FALSE(idle);
  EXPECT_TRUE(another) << "several render targets were released in one frame";
  Frames(AMinute);
  EXPECT_FALSE(another);
  RenderTarget::Release(lent);
  EXPECT_EQ(RenderTarget::Acquire(13, 8, 0), lent);
}

TEST_F(RenderTargetTest, SceneChangeReleasesIdleRenderTargets) {
  Write("Resources/Scenes/Garden.scene", R"({ "objects": [] })");
  Install();
  Ref<RenderTarget> idle = UseOnce(21), forgotten = RenderTarget::Acquire(22, 8, 0);
  Frames();
  EXPECT_TRUE(idle);
  EXPECT_FALSE(forgotten);
  Scenes::Load("Garden");
  Frames();
  EXPECT_FALSE(idle);
}

TEST_F(RenderTargetTest, ResizingWindowLeavesNoOldRenderTargets) {
  const int width = Display::Width(), height = Display::Height();
  std::vector<Ref<RenderTarget>> made;
  for (int wider = 1; wider <= 20; ++wider) {
    Display::SetSize(width + wider, height);
    made.push_back(UseOnce(Display::Width()));
    Frames();
  }
  Display::SetSize(width, height);
  EXPECT_LE(std::ranges::count_if(made, [](Ref<RenderTarget> one) { return !!one; }), 1);
}

}  // namespace
