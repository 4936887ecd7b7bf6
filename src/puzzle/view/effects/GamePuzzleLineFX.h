#pragma once
#include "puzzle/model/board/PuzzleDir.h"

/// The missile of a rocket. Moves from cell to cell as the cells of its line pop. After the last cell it accelerates
/// and flies on.
class GamePuzzleLineFX : public Component {
 public:
  struct TargetInfo {
    Vector3 startPos;
    Vector3 pos;
    Vector3 continueDirection;
    float process = 0;  // seconds since the missile left `startPos`
    float time = 0;
  };

  void SetDirection(bool isVertical);
  void SetOrientation(PuzzleDir direction);
  void Reset();
  /// Adds a cell to the end of the missile's route. `time`: seconds from the previous cell to this one.
  void MoveTo(Ref<Transform> next, Vector3 direction, float time);
  /// With `finished`, the missile flies on and accelerates after the last cell of its route.
  void SetupPopingStatus(bool finished);

  /// Speed after the last cell, in world units per second. This value is compared with the square of the current speed.
  /// So with 300, a missile that already flies faster than about 17 units per second keeps its speed.
  float startMinSpeed = 300;

 protected:
  void OnDisabled() override;
  void OnFrame() override;

 private:
  void AdvanceBy(float seconds);
  void MoveAndAccelerate(float seconds);

  AUTHORED std::vector<Ref<SceneObject>> _showForHorizontalObjs;
  AUTHORED std::vector<Ref<SceneObject>> _showForVerticalObjs;
  AUTHORED std::vector<Ref<SceneObject>> _showByOrientation;
  std::vector<TargetInfo> _moveTargets;  // the rest of the route; the missile is flying to the first entry
  Vector3 _lastDirection;
  Vector3 _speed;
  bool _bFinishedPoping = false;
};
