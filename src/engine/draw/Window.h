#pragma once
#include <memory>
#include <string>

namespace engine {

/// The program's one window, with the drawing device that fills it; or, without a display, a picture that nobody sees.
class Window {
 public:
  Window(const std::string& title, int width, int height, bool offscreen);
  ~Window();
  /// Also when one was asked for, but there is no display.
  bool Offscreen() const { return _offscreen; }

  /// Tells the application what the system wants: pauses, focus, the end. Waits for news as long as it is told.
  void TakeEvents(double seconds = 0);
  /// Whether the window has changed since then, perhaps its size.
  static bool HasNews();
  /// For tests: as on a phone that has taken the drawing device away, and gives another. What lay there is gone, and is
  /// brought again from its source as it is drawn.
  static void LoseDevice();
  /// Shows what was drawn; in haste perhaps a little later.
  void Show(bool inHaste = false);
  /// Asks in a small window and waits for the answer. Where nobody can be asked, it is yes.
  static bool Confirm(const std::string& title, const std::string& question);
  /// Tells it in a small window, also where there is no other, and waits until it was read. Needs a display.
  static void Announce(const std::string& title, const std::string& text);

 private:
  void Measure();
  struct Device;
  std::unique_ptr<Device> _device;
  bool _offscreen;
};

}  // namespace engine
