#pragma once
#include "framework/SimpleSingleton.h"

class WeatherSystem;

/// The weathers that the scripts have registered, each with the condition under which it shows.
class WeatherSystemContainer : public SimpleSingleton<WeatherSystemContainer> {
 public:
  static constexpr const char* WeatherSnow = "FX_christmas_snow";

  /// In the home it is shown at once if its condition holds.
  void AddWeather(const std::string& weatherName, Callback<bool()> condition);
  void RemoveWeather(const std::string& weatherName);
  void RemoveWeather();
  /// The first whose condition holds; empty when there is none.
  PROPERTY std::string GetNextWeather() const;
  void OnConstructEnter();

  Ref<WeatherSystem> WeatherSystemIns;

 private:
  Table<std::string, Callback<bool()>> _weathers;
};
