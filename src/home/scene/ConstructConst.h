#pragma once

struct ConstructConst {
  static constexpr bool IsDebug = true;
  /// The tilt with which the home is painted; the camera itself looks straight ahead.
  static constexpr float CameraDegree = 30;
  /// Ways up and down the screen are this much shorter than on the ground.
  static constexpr float CameraSin = 0.5f;
};
