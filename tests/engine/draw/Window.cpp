/*
 * Checks that a window's drawing can be captured in a picture file, and that a termination signal
 * ends the application only once a further frame has run.
 */
#include "engine/draw/Window.h"

#include <csignal>

#include "engine/Engine.h"
#include "engine/draw/Display.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/pictures/Screenshot.h"
#include "engine/files/Files.h"

namespace {

using WindowTest = EngineTest;

TEST_F(WindowTest, DrawsWithoutADisplay) {
  Window window("test", 40, 80, true);
  EXPECT_EQ(Display::Width(), 40);
  Graphics::SetTarget(0, {0, 0, 40, 40});
  Graphics::Clear({1, 0, 0, 1});
  Graphics::SetTarget(0, {0, 40, 40, 40});
  Graphics::Clear({0, 0, 1, 1});
  std::string file = folder + "/new/picture.png";
  bool written = false;
  Screenshot::Take(file, [&written](bool fine) { written = fine; });
  window.Show();
  ASSERT_TRUE(written);
  Bytes png = Files::Read(file).value();
  auto picture = DecodePicture(png);
  ASSERT_TRUE(picture && picture->height == 80);
  uint8_t* low = picture->pixels.data();
  // The picture's rows run from the bottom up with four bytes a pixel, so skipping 79 rows of 40
  // pixels leads to the top row.
  uint8_t* high = low + 79 * 40 * 4;
  EXPECT_GT(low[0], low[2]);  // red at the bottom, blue at the top
  EXPECT_GT(high[2], high[0]);
}

TEST_F(WindowTest, TerminationSignalQuitsAfterFrame) {
  Window window("test", 8, 8, true);
  raise(SIGTERM);
  window.HandleEvents();
  EXPECT_EQ(Application::ExitCode(), std::nullopt);
  Frames(1);
  EXPECT_EQ(Application::ExitCode(), 0);
  // alarm(0) cancels the pending alarm and returns its remaining seconds. Left pending, it could
  // end the test process later.
  EXPECT_GT(alarm(0), 0) << "no signal ends a game that hangs";
}

}  // namespace
