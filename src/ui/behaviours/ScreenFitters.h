#pragma once

/// Has its canvas fit the width of screens that are narrower than 16:9, else the height.
class CanvasScaleSizeAdjust : public Component {
 protected:
  void OnWake() override;
};

/// Gives its rectangle the size of a screen that is longer than 2:1.
class CanvasSizeAdaptor : public Component {
 protected:
  void OnWake() override;
};

/// Narrows its camera to 2:1 on longer screens, and answers questions about their shape.
class IPhoneXSafeAreaAdaptor : public Component {
 public:
  static bool IsIphoneX();
  static bool IsNotchScreen();
  static float ReverseScaleFactor();
  static int GetScreenWidthPixel();
  static int GetScreenHeightPixel();
  static void MoveOffNotch(Transform& place);  // what stands in a corner; only on longer screens
  void ExecuteAdaptor();
  void StopAdaptor();

  static constexpr float ASPECT_RATIO_THRESHOLD = 2;
  static constexpr float STANDARD_RATIO = 1.7777778f;
  static constexpr float STARNDARD_WIDTH = 1920;
  static constexpr float STANDARD_HEIGHT = 1080;
  static constexpr float F_NOTCH_DISTANCE = 100;
  static inline const Vector3 VEC3_NOTCH_DISTANCE{F_NOTCH_DISTANCE, 0, 0};
};
