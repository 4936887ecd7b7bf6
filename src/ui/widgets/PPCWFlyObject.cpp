#include "ui/widgets/PPCWFlyObject.h"

#include "engine/motion/tweens/Tweens.h"
#include "puzzle/view/CurveUtility.h"

void PPCWFlyObject::FlyWithNodeChildren() {
  const int count = FlyRoot->Object()->ChildCount();
  for (int at = 0; at < count; ++at) FlyAction(FlyRoot->Object()->Child(at)->GetTransform(), FlyDelayOffset * at);
}

void PPCWFlyObject::FlyAction(Ref<Transform> flyObj, float flyDelay) {
  const Vector3 start = flyObj->Position(), end = FlyTarget->Position();
  const Vector3 bend{(start.x + end.x) / 2, start.y + (end.y - start.y) * ControlMidOffsetPercent,
                     (start.z + end.z) / 2};
  Sequence flight;
  flight.Pause(flyDelay)
      .Append(tweens::FollowPath(flyObj->Object(), CurveUtility::GetBezierPoints({start, bend, end}, 100), Duration)
                  .Eased(EaseKind::SineOut))
      .Together(tweens::ScaleTo(flyObj->Object(), ZoomFactor, Duration))
      .WhenComplete([flyObj] { flyObj->Object()->SetActive(false); });
}
