#pragma once
#include "framework/SimpleSingleton.h"

// TODO: the weathers that the scripts have registered.
class WeatherSystemContainer : public SimpleSingleton<WeatherSystemContainer> {
 public:
  void OnConstructEnter() {}
};
