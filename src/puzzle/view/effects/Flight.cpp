#include "puzzle/view/effects/Flight.h"

#include "puzzle/elements/settings/SwitchConfiguration.h"

float Flight::GetFlyProgress(const Curve& curve, int index, int count) {
  return curve.At(curve.Length() * index / count) / curve.LastValue();
}

Tween Flight::Start(Ref<Transform> host, const Curve& progress, float seconds) const {
  int steps = static_cast<int>(Way.size()) - 1;
  if (steps < 1) return {};
  std::vector<float> times(Way.size());
  for (int at = 1; at <= steps; ++at) times[at] = std::max(times[at - 1], GetFlyProgress(progress, at, steps));

  auto fly = [host, flight = *this, times = std::move(times), turned = host->Angles().z](float share) {
    size_t next = std::upper_bound(times.begin() + 1, times.end() - 1, share) - times.begin();
    Vector3 from = flight.Way[next - 1], to = flight.Way[next];
    float length = times[next] - times[next - 1];
    Vector3 place = Vector3::Lerp(from, to, length > 0 ? (share - times[next - 1]) / length : 1);
    place.z += flight.Depth * SwitchConfiguration::Instance()->CollectTargetZCurve.At(share);
    if (flight.In == Space::World)
      host->SetPosition(place);
    else
      host->SetLocalPosition(place);
    if (flight.Heading && from != to)
      host->SetAngles({0, 0, turned + SignedAngle({1, 0}, to - from) - *flight.Heading});
  };
  return tweens::Change(host->Object(), [] { return 0.f; }, fly, 1, seconds).Eased(EaseKind::Linear);
}
