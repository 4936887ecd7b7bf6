#pragma once
#include "home/story/screenplays/ActorController.h"

/// Position and angle of a person in an animation, and of the bone "link01" in that pose. The bone marks the place of a
/// partner or an object. `position` and `degree` are those of the person in StandingAt(), and those of the bone in
/// LinkedAt().
struct LinkPlacement {
  static LinkPlacement StandingAt(Ref<Person> person, const std::string& animation, Vector3 position, float degree);
  static LinkPlacement LinkedAt(Ref<Person> person, const std::string& animation, Vector3 position, float degree);

  Vector3 stand;
  float standDegree = 0;
  Vector3 link;
  float linkDegree = 0;
};
