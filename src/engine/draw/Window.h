#pragma once
#include <memory>
#include <string>

namespace engine {

/// The program's only window, with its OpenGL context. Without a display, the game draws to an invisible buffer
/// instead.
class Window {
 public:
  Window(const std::string& title, int width, int height, bool offscreen);
  ~Window();
  /// Returns true if no window is visible. This is also the case if a visible window was requested, but there is no
  /// display.
  bool IsOffscreen() const { return _offscreen; }

  /// Handles the system's events: input, pause, focus and quit. If there are no events, waits up to `maxWaitSeconds`
  /// for one.
  void HandleEvents(double maxWaitSeconds = 0);
  /// Returns true if there are new window events, for example a new size.
  static bool HasWindowEvents();
  /// For tests: deletes the OpenGL context and creates a new one, as some phones do. All textures and shaders are then
  /// lost, and are created again when they are drawn.
  static void SimulateContextLoss();
  /// Presents the frame. With `inHaste`, the software rasteriser may do this a little later, so that the game needn't
  /// wait.
  void Show(bool inHaste = false);
  /// Asks a yes/no question in a message box and waits for the answer. Returns true if no message box can be shown.
  static bool Confirm(const std::string& title, const std::string& question);
  /// Shows a message box and waits until it is closed. This works without a window, but does nothing without a display.
  static void ShowMessageBox(const std::string& title, const std::string& text);

 private:
  void UpdateDisplaySize();
  struct Device;
  std::unique_ptr<Device> _device;
  bool _offscreen;
};

}  // namespace engine
