#pragma once
#include "puzzle/model/board/PuzzleDir.h"

/// The missile of a line. It glides from cell to cell as they pop, and flies on by itself when its line is finished.
class GamePuzzleLineFX : public Component {
 public:
  struct TargetInfo {
    Vector3 startPos;
    Vector3 pos;
    Vector3 continueDirection;
    float process = 0;  // seconds
    float time = 0;
  };

  void SetDirection(bool isVertical);
  void SetOrientation(PuzzleDir direction);
  void Reset();
  /// After the cells that it has been given so far.
  void MoveTo(Ref<Transform> next, Vector3 direction, float time);
  void SetupPopingStatus(bool finished);

  float startMinSpeed = 300;  // world units a second; it takes this speed when the square of its own is less

 protected:
  void OnDisabled() override;
  void OnFrame() override;

 private:
  void Glide(float seconds);
  void FlyOn(float seconds);

  AUTHORED std::vector<Ref<SceneObject>> _showForHorizontalObjs;
  AUTHORED std::vector<Ref<SceneObject>> _showForVerticalObjs;
  AUTHORED std::vector<Ref<SceneObject>> _showByOrientation;
  std::vector<TargetInfo> _moveTargets;  // it is on its way to the first
  Vector3 _lastDirection;
  Vector3 _speed;
  bool _bFinishedPoping = false;
};
