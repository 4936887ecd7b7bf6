#pragma once
#include "framework/SimpleSingleton.h"

class WeatherSystem;

/// The weathers that scripts have registered. Each has a condition that decides whether it is shown.
class WeatherSystemContainer : public SimpleSingleton<WeatherSystemContainer> {
 public:
  static constexpr const char* WeatherSnow = "FX_christmas_snow";

  /// Registers a weather. If the home is shown and the condition is true, the weather starts at once.
  void AddWeather(const std::string& weatherName, Callback<bool()> condition);
  void RemoveWeather(const std::string& weatherName);
  /// Removes all registered weathers, and fades out the current one.
  void RemoveWeather();
  /// Returns the first weather whose condition is true, or an empty string.
  PROPERTY std::string GetNextWeather() const;
  void OnConstructEnter();

  Ref<WeatherSystem> WeatherSystemIns;

 private:
  Table<std::string, Callback<bool()>> _weathers;
};
