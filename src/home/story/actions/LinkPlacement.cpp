#include "home/story/actions/LinkPlacement.h"

#include "home/story/persons/Person.h"

namespace {

float WrapTo360(float degree) { return degree - 360 * std::floor(degree / 360); }

}  // namespace

LinkPlacement LinkPlacement::StandingAt(Ref<Person> person, const std::string& animation, Vector3 position,
                                        float degree) {
  const Ref<Transform> link = person->SimluteLinkTransform(animation, position, degree);
  return {position, degree, link->Position(), WrapTo360(link->Angles().y + 270)};
}

/// Poses the person twice: the first pose gives the angle of the bone, the second one gives the bone's offset at that
/// angle. Rotating the offset of the first pose would give a wrong result, because bodies are tilted towards the
/// camera.
LinkPlacement LinkPlacement::LinkedAt(Ref<Person> person, const std::string& animation, Vector3 position,
                                      float degree) {
  const float turn = StandingAt(person, animation, position, degree).linkDegree - degree;
  const LinkPlacement posed = StandingAt(person, animation, position, WrapTo360(degree - turn));
  return {position - (posed.link - position), posed.standDegree, position, WrapTo360(degree)};
}
