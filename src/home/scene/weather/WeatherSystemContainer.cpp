#include "home/scene/weather/WeatherSystemContainer.h"

#include "home/scene/weather/WeatherSystem.h"

void WeatherSystemContainer::AddWeather(const std::string& weatherName, Callback<bool()> condition) {
  _weathers.Set(weatherName, condition);
  if (condition && WeatherSystemIns && condition()) WeatherSystemIns->ShowWeather(weatherName);
}

void WeatherSystemContainer::RemoveWeather(const std::string& weatherName) {
  _weathers.Remove(weatherName);
  if (WeatherSystemIns) WeatherSystemIns->RemoveWeather(weatherName);
}

void WeatherSystemContainer::RemoveWeather() {
  _weathers.Clear();
  if (WeatherSystemIns) WeatherSystemIns->RemoveWeather();
}

std::string WeatherSystemContainer::GetNextWeather() const {
  for (const std::string& name : _weathers.Keys())  // loop over a copy, because a condition may change the list
    if (Callback<bool()> condition = _weathers.Get(name); condition && condition()) return name;
  return "";
}

void WeatherSystemContainer::OnConstructEnter() {
  if (WeatherSystemIns) WeatherSystemIns->ShowWeather(GetNextWeather());
}
