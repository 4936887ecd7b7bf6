#include <pthread.h>
#include <threads.h>

#include <chrono>
#include <thread>

#include "engine/Engine.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/SpriteDrawing.h"
#include "engine/draw/Window.h"

namespace {

std::atomic<bool> slow = false;
std::atomic<const void*> held = nullptr;  // the fence whose lock a sleeping rasteriser thread holds
std::atomic<int> naps = 0, losses = 0;

bool IsRendererThread() {
  char name[16] = "";
  pthread_getname_np(pthread_self(), name, sizeof(name));
  return std::string_view(name).starts_with("llvmpipe-");
}

}  // namespace

// These functions replace those of the C library, for the tests and for the graphics driver. They simulate that the
// system suspends a thread of the software renderer after it has signalled a fence, and before it has unlocked the
// fence.
extern "C" int pthread_cond_broadcast(pthread_cond_t* fence) noexcept {
  const int result = cnd_broadcast(reinterpret_cast<cnd_t*>(fence));
  const void* none = nullptr;
  if (slow && IsRendererThread() && held.compare_exchange_strong(none, fence)) {
    ++naps;
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    held = nullptr;
  }
  return result;
}
extern "C" int pthread_cond_destroy(pthread_cond_t* fence) noexcept {
  if (fence == held) ++losses;
  cnd_destroy(reinterpret_cast<cnd_t*>(fence));
  return 0;
}

namespace {

using SlowPaintersTest = EngineTest;

TEST_F(SlowPaintersTest, SlowRasterizerThreadsDoNotLoseFences) {
  setenv("LP_NUM_THREADS", "1", 1);  // with one rasteriser thread, the slow thread always signals the fence
  for (int turn = 0; turn < 3; ++turn) {
    Window window("test", 64, 64, true);
    if (!Graphics::Renderer().starts_with("llvmpipe")) GTEST_SKIP() << "only for software rendering";
    slow = true;
    Ref<SceneObject> eye = SceneObject::Make("Eye"), square = SceneObject::Make("Square");
    eye->Add<Camera>();
    for (int frame = 0; frame < 5; ++frame) {
      square->Add<SpriteDrawing>()->SetPictureAndResetSize(
          Sprite::Create(Texture::Create(8, 8), {0, 0, 8, 8}, {0.5f, 0.5f}, 8));
      Frames(1);
      Graphics::Flush();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));  // simulates the game's other work
      window.Show();
      if (frame % 2 == 0) Graphics::ReadScreen(Display::Width(), Display::Height());
    }
    eye->Destroy();
    square->Destroy();
  }
  slow = false;
  EXPECT_GT(naps, 0);
  EXPECT_EQ(losses, 0) << "of " << naps;
}

}  // namespace
