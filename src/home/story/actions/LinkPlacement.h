#pragma once
#include "home/story/screenplays/ActorController.h"

/// Position and angle of a person in an animation, and of the bone "link01" in that pose. The bone marks the place of a
/// partner or an object. StandingAt() takes the place of the person, LinkedAt() the place of the bone.
struct LinkPlacement {
  static LinkPlacement StandingAt(Ref<Person> person, const std::string& animation, Vector3 position, float degree);
  static LinkPlacement LinkedAt(Ref<Person> person, const std::string& animation, Vector3 position, float degree);

  Vector3 stand;
  float standDegree = 0;
  Vector3 link;
  float linkDegree = 0;
};
