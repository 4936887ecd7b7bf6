/*
 * Flies the missile along a queue of cells and then lets it shoot on. MoveTo() fills the queue,
 * and OnFrame() spends the frame's time on it until it is empty. The missile then waits in place
 * until more cells arrive or SetupPopingStatus(true) lets it accelerate, starting from the speed
 * and direction of its last leg.
 */
#include "puzzle/view/effects/GamePuzzleLineFX.h"

#include "framework/timers/PuzzleTimer.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

void GamePuzzleLineFX::SetDirection(bool isVertical) {
  for (const auto& part : _showForHorizontalObjs) part->SetActive(!isVertical);
  for (const auto& part : _showForVerticalObjs) part->SetActive(isVertical);
}

void GamePuzzleLineFX::SetOrientation(PuzzleDir direction) {
  // The value of `direction` serves as the index, so the list must have the order of PuzzleDir.
  for (int at = 0; at < std::ssize(_showByOrientation); ++at)
    _showByOrientation[at]->SetActive(at == static_cast<int>(direction));
}

// Leaves `_bFinishedPoping` as it is; OnDisabled() clears that.
void GamePuzzleLineFX::Reset() {
  _speed = _lastDirection = {};
  _moveTargets.clear();
}

void GamePuzzleLineFX::OnDisabled() { _bFinishedPoping = false; }

void GamePuzzleLineFX::MoveTo(Ref<Transform> next, Vector3 direction, float time) {
  if (_moveTargets.empty()) GamePuzzleEffect::MoveAboveBoard(Object(), GamePuzzleEffect::EFFECT_LINE_ANIMATION);
  _moveTargets.push_back({GetTransform()->Position(), next->Position(), direction, 0, time});
}

void GamePuzzleLineFX::SetupPopingStatus(bool finished) { _bFinishedPoping = finished; }

void GamePuzzleLineFX::OnFrame() {
  if (!_moveTargets.empty())
    AdvanceBy(PuzzleTimer::deltaTime());
  else if (_bFinishedPoping)
    MoveAndAccelerate(PuzzleTimer::deltaTime());
}

// Moves the missile along its route. If it reaches a cell before the frame's time is used up, it moves on to the next
// cell within the same frame. Otherwise it would fall behind the cells that pop.
void GamePuzzleLineFX::AdvanceBy(float seconds) {
  while (seconds > 0 && !_moveTargets.empty()) {
    TargetInfo& target = _moveTargets.front();
    if (target.process == 0) {
      // The position stored by MoveTo() is out of date if the cell had to wait in the queue, so
      // the leg gets its real start here.
      target.startPos = GetTransform()->Position();
      _lastDirection = target.continueDirection;
      // A leg without duration keeps the previous speed, which also avoids a division by zero.
      if (target.time > 0) _speed = _lastDirection * (Vector3::Distance(target.pos, target.startPos) / target.time);
    }
    target.process += seconds;
    // The time left for the next leg. Example: 0.08 s into a leg of 0.1 s, a frame of 0.05 s
    // leaves 0.03 s. A negative value means that the cell is not reached yet.
    seconds = target.process - target.time;
    if (seconds < 0)
      return GetTransform()->SetPosition(Vector3::Lerp(target.startPos, target.pos, target.process / target.time));
    GetTransform()->SetPosition(target.pos);
    _moveTargets.erase(_moveTargets.begin());
  }
}

void GamePuzzleLineFX::MoveAndAccelerate(float seconds) {
  if (Vector3::Dot(_speed, _speed) < startMinSpeed) _speed = _lastDirection * startMinSpeed;
  // With LineSpeedAccelerate = 3, a frame of 0.02 s adds 4% to the speed; with 1, the speed stays
  // constant.
  _speed += _speed * ((EliminateConfiguration::Instance()->LineSpeedAccelerate - 1) * seconds);
  GetTransform()->SetPosition(GetTransform()->Position() + _speed * seconds);
}
