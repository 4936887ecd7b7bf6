#pragma once

namespace engine {
class Camera;
}
class WeatherBase;

/// Shows the weather while the camera sees an outdoor region, and cross-fades from one weather to the next. Moves with
/// the home's camera.
class WeatherSystem : public Component {
 public:
  /// Fades to another weather. The new weather is created when the current fade has ended. The first weather also waits
  /// for the duration of a fade.
  void ShowWeather(const std::string& weatherName);
  /// Shows or hides the weather.
  void NeedShowWeather(bool isShow, bool immediately);
  void RemoveWeather();
  void RemoveWeather(const std::string& weatherName);

  /// Advances the cross-fade between two weathers. If `force` is true, finishes it at once.
  void Execute(float deltaTime, bool force);
  void ProcessAlpha(float deltaTimeAlpha, float curAlpha);
  void ProcessMove(Ref<Camera> targetCam, float deltaTime);
  void CheckOutdoor(float deltaTime);

  Ref<Camera> TargetCam;
  float DeltaTimeAlpha = 1;  // change of the alpha per second
  std::vector<Asset<SceneObject>> WeatherPrefabs;
  Vector2 MoveFactor{1, 1};
  float OutdoorCheckTimeDelta = 0;
  std::vector<std::string> NeedWeatherRegions;
  float MaxZoomSize = 2;

 protected:
  void OnWake() override;
  void OnFrame() override;

 private:
  void FadeOutCurrent();
  void DestroyPrevious();
  bool IsOutdoorRegionVisible() const;

  Ref<WeatherBase> _currentWeather, _previousWeather;
  Asset<SceneObject> _nextWeather;
  bool _dirtyFlag = false;  // a fade is in progress
  bool _manuallyAlpha = true, _outdoorAlpha = false;
  float _lastTimeCheckOutdoor = 0;
  float _curAlpha = 0;     // cross-fade; 0: previous weather, 1: current weather
  float _toggleAlpha = 0;  // alpha of both weathers together
  Vector3 _prevPos;
  float _maxCamSize = 10, _minCamSize = 2;
};
