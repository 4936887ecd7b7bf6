#include "home/story/actions/CameraActions.h"

#include "engine/files/text/Text.h"
#include "home/scene/ConstructManager.h"
#include "home/scene/ConstructUtility.h"
#include "home/scene/camera/CameraControl.h"
#include "home/scene/camera/CameraShakeBehaviour.h"
#include "home/scene/camera/UIDraggableCamera.h"
#include "home/story/persons/Person.h"

namespace {

Ref<CameraControl> HomeCamera() { return ConstructManager::Instance()->CameraCtrl(); }

}  // namespace

void CameraFocus::Enter() {
  Finish();
  if (!IsFocus) return HomeCamera()->UnFocus();
  if (Ref<Person> person = FindPerson(PersonID)) HomeCamera()->Focus(person->GetTransform(), FocusOffset);
  WatchScreenplayEnd();
}

void CameraFocus::OnScreenplayEnd(bool) {
  if (Ref<CameraControl> camera = HomeCamera()) camera->UnFocus();
}

void CameraSetData::DoAction() {
  const std::vector<std::string> parts = Split(Data, ',');
  auto number = [&](size_t at) { return at < parts.size() ? TryParse<float>(parts[at]) : std::nullopt; };
  if (auto x = number(0), y = number(1); x && y) {
    SpeedCurve.FreshArea();
    HomeCamera()->CameraMoveTo({*x, *y, 0}, IsImmediate, SpeedCurve);
  }
  if (auto zoom = number(2)) HomeCamera()->CameraZoom(*zoom, IsImmediate);
  FinishIf(IsFastFinish);
}

void CameraSetData::Step() { FinishIf(HomeCamera()->IsCameraStable()); }

void CameraMove::Enter() {
  HomeCamera()->CameraMoveTo(ConstructUtility::TargetStrToPos(MoveTarget), IsImmediate);
  FinishIf(IsFastFinish);
}

void CameraMove::Step() { FinishIf(HomeCamera()->IsCameraStable()); }

void CameraZoom::Enter() {
  HomeCamera()->CameraZoom(ZoomTarget, IsImmediate);
  Finish();
}

void CameraShake::Enter() {
  if (ShakeTime <= 0) return WarnAndFinish("time", "ShakeTime");
  _shaker = HomeCamera()->Object()->GetOrAdd<CameraShakeBehaviour>();
  _shaker->shake(ShakeLevel, ShakeTime, ShakeFps);
  FinishIf(IsFastFinish);
}

void CameraShake::Step() { FinishIf(!_shaker || !_shaker->IsCameraShaking()); }

void CameraDraggable::Enter() {
  using enum UIDraggableCamera::DragEffect;
  ConstructManager::Instance()->DraggableCamera()->dragEffect = IsDraggable ? MomentumAndSpring : None;
  Finish();
}
