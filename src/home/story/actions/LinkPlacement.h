#pragma once
#include "home/story/screenplays/ActorController.h"

/// Where a person stands for an animation, and where that puts his bone "link01", which marks a partner or a thing.
struct LinkPlacement {
  static LinkPlacement StandingAt(Ref<Person> person, const std::string& animation, Vector3 position, float degree);
  static LinkPlacement LinkedAt(Ref<Person> person, const std::string& animation, Vector3 position, float degree);

  Vector3 stand;
  float standDegree = 0;
  Vector3 link;
  float linkDegree = 0;
};
