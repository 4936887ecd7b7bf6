#pragma once

struct ConstructConst {
  static constexpr bool IsDebug = true;
  /// Angle in degrees of the perspective in which the home is painted. The game camera itself isn't tilted.
  static constexpr float CameraDegree = 30;
  /// sin(CameraDegree). Vertical distances on the screen are the distances on the ground times this factor.
  static constexpr float CameraSin = 0.5f;
};
