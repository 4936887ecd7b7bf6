#pragma once

namespace engine {
class Camera;
}
class WeatherBase;

/// Moves with the home's camera. Fades from one weather to the next, and shows them while the view is outdoors.
class WeatherSystem : public Component {
 public:
  /// It is made when the running fade has ended; the first one waits a whole fade too.
  void ShowWeather(const std::string& weatherName);
  void NeedShowWeather(bool isShow, bool immediately);
  void RemoveWeather();
  void RemoveWeather(const std::string& weatherName);

  void Execute(float deltaTime, bool force);
  void ProcessAlpha(float deltaTimeAlpha, float curAlpha);
  void ProcessMove(Ref<Camera> targetCam, float deltaTime);
  void CheckOutdoor(float deltaTime);

  Ref<Camera> TargetCam;
  float DeltaTimeAlpha = 1;  // opacity a second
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
  void DropPrevious();
  bool SeesOutdoors() const;

  Ref<WeatherBase> _currentWeather, _previousWeather;
  Asset<SceneObject> _nextWeather;
  bool _dirtyFlag = false;  // a fade has work to do
  bool _manuallyAlpha = true, _outdoorAlpha = false;
  float _lastTimeCheckOutdoor = 0;
  float _curAlpha = 0;     // from the previous weather to the current one
  float _toggleAlpha = 0;  // of both together
  Vector3 _prevPos;
  float _maxCamSize = 10, _minCamSize = 2;
};
