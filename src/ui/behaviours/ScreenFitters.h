#pragma once

/// Scales its canvas with the width of the screen if the screen is narrower than 16:9, otherwise with the height.
class CanvasScaleSizeAdjust : public Component {
 protected:
  void OnWake() override;
};

/// Sets its rectangle to the size of the screen if the screen is wider than 2:1.
class CanvasSizeAdaptor : public Component {
 protected:
  void OnWake() override;
};

/// On screens that are wider than 2:1, limits its camera to the middle part of the screen. The static functions give
/// information about the shape of the screen.
class IPhoneXSafeAreaAdaptor : public Component {
 public:
  static bool IsIphoneX();
  /// True if the screen is 2:1 or wider, even without a notch.
  static bool IsNotchScreen();
  /// Returns half of the screen's aspect ratio, but at least 1.
  static float ReverseScaleFactor();
  /// Returns the width of the middle part of the screen. The unit is 1/1920 of the screen's width, not a pixel.
  static int GetScreenWidthPixel();
  /// Returns the height of the screen. The unit is 1/1920 of the screen's width, not a pixel.
  static int GetScreenHeightPixel();
  /// Moves an element in a corner of the screen 100 units to the left. Does nothing if the screen is narrower than 2:1.
  static void MoveOffNotch(Transform& place);
  void ExecuteAdaptor();
  void StopAdaptor();

  static constexpr float ASPECT_RATIO_THRESHOLD = 2;
  static constexpr float STANDARD_RATIO = 1.7777778f;
  static constexpr float STARNDARD_WIDTH = 1920;
  static constexpr float STANDARD_HEIGHT = 1080;
  static constexpr float F_NOTCH_DISTANCE = 100;
  static inline const Vector3 VEC3_NOTCH_DISTANCE{F_NOTCH_DISTANCE, 0, 0};
};
