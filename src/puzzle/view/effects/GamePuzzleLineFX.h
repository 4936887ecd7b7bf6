#pragma once

/// The missile of a line.
class GamePuzzleLineFX : public Component {
 public:
  // TODO: it glides from cell to cell, and flies on by itself when its line is finished.
  void Reset() {}
  void MoveTo(Ref<Transform>, Vector3, float) {}
  void SetupPopingStatus(bool) {}
};
