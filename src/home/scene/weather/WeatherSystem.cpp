#include "home/scene/weather/WeatherSystem.h"

#include "engine/draw/Camera.h"
#include "home/scene/camera/UIDraggableCamera.h"
#include "home/scene/regions/Region.h"
#include "home/scene/regions/RegionManager.h"
#include "home/scene/weather/WeatherBase.h"
#include "home/scene/weather/WeatherSystemContainer.h"

void WeatherSystem::OnWake() {
  WeatherSystemContainer::Instance()->WeatherSystemIns = this;
  if (auto drag = TargetCam ? TargetCam->Object()->Get<UIDraggableCamera>() : nullptr) {
    _maxCamSize = drag->CameraSizeMax;
    _minCamSize = drag->CameraSizeMin;
  }
  _prevPos = GetTransform()->Position();
}

void WeatherSystem::OnFrame() {
  float seconds = Clock::Delta();
  if (seconds <= 0) return;  // Execute() would treat a step of 0 as the end of the fade
  ProcessMove(TargetCam, seconds);
  CheckOutdoor(seconds);
  if (_dirtyFlag) Execute(seconds, false);
}

void WeatherSystem::ShowWeather(const std::string& weatherName) {
  auto found = std::ranges::find_if(WeatherPrefabs, [&](const auto& one) { return one && one->Name() == weatherName; });
  if (found == WeatherPrefabs.end()) return;
  _nextWeather = *found;
  _dirtyFlag = true;
}

void WeatherSystem::NeedShowWeather(bool isShow, bool immediately) {
  _dirtyFlag = true;
  _manuallyAlpha = isShow;
  if (!immediately) return;
  Execute(0, true);  // creates the next weather
  Execute(0, true);  // fades the new weather in
}

void WeatherSystem::RemoveWeather() {
  _nextWeather = nullptr;
  FadeOutCurrent();
}

void WeatherSystem::RemoveWeather(const std::string& weatherName) {
  if (_nextWeather && _nextWeather->Name() == weatherName) _nextWeather = nullptr;
  if (_currentWeather && _currentWeather->Object()->Name() == weatherName) FadeOutCurrent();
}

void WeatherSystem::FadeOutCurrent() {
  DestroyPrevious();
  _previousWeather = std::exchange(_currentWeather, nullptr);
  _curAlpha = 1 - _curAlpha;
  _dirtyFlag = true;
}

void WeatherSystem::DestroyPrevious() {
  if (_previousWeather) _previousWeather->Object()->Destroy();
}

void WeatherSystem::Execute(float deltaTime, bool force) {
  float step = force ? 1 : DeltaTimeAlpha * deltaTime;
  _curAlpha = std::min(_curAlpha + step, 1.0f);
  if (_curAlpha == 1) {
    DestroyPrevious();
    if (Asset<SceneObject> next = std::exchange(_nextWeather, nullptr)) {
      Ref<SceneObject> made = next->Copy(Object());
      made->SetName(next->Name());
      _previousWeather = std::exchange(_currentWeather, made->Get<WeatherBase>());
      _curAlpha = 0;
    } else {
      _dirtyFlag = false;
    }
  }
  ProcessAlpha(step, _curAlpha);
}

void WeatherSystem::ProcessAlpha(float deltaTimeAlpha, float curAlpha) {
  if (!_currentWeather && !_previousWeather) return;
  float before = _toggleAlpha;
  _toggleAlpha = std::clamp(before + (_outdoorAlpha && _manuallyAlpha ? deltaTimeAlpha : -deltaTimeAlpha), 0.0f, 1.0f);
  if (_toggleAlpha != before) _dirtyFlag = true;
  if (_currentWeather) _currentWeather->SetAlpha(_toggleAlpha * curAlpha);
  if (_previousWeather) _previousWeather->SetAlpha(_toggleAlpha * (1 - curAlpha));
}

void WeatherSystem::CheckOutdoor(float deltaTime) {
  _lastTimeCheckOutdoor += deltaTime;
  if (_lastTimeCheckOutdoor < OutdoorCheckTimeDelta) return;
  _lastTimeCheckOutdoor -= OutdoorCheckTimeDelta;
  if (bool outdoors = IsOutdoorRegionVisible(); std::exchange(_outdoorAlpha, outdoors) != outdoors) _dirtyFlag = true;
}

bool WeatherSystem::IsOutdoorRegionVisible() const {
  if (!RegionManager::IsInstanceExist()) return false;
  return std::ranges::any_of(RegionManager::Instance()->RegionInCameraList, [&](Ref<Region> region) {
    return region && std::ranges::count(NeedWeatherRegions, region->GUID()) > 0;
  });
}

void WeatherSystem::ProcessMove(Ref<Camera> targetCam, float deltaTime) {
  Vector3 moved = GetTransform()->Position() - std::exchange(_prevPos, GetTransform()->Position());
  if (!targetCam) return;
  float range = _maxCamSize - _minCamSize;
  float share = range > 0 ? std::clamp((targetCam->HalfHeight() - _minCamSize) / range, 0.0f, 1.0f) : 0;
  Vector2 offset(moved.x * MoveFactor.x, moved.y * MoveFactor.y);
  for (Ref<WeatherBase> weather : {_currentWeather, _previousWeather})
    if (weather) weather->MoveOffset(offset, deltaTime, std::lerp(1.0f, MaxZoomSize, share));
}
