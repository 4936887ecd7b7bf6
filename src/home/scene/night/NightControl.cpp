#include "home/scene/night/NightControl.h"

#include "engine/devices/Sound.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ScreenCopy.h"
#include "engine/draw/materials/Material.h"
#include "engine/motion/tweens/Tweens.h"
#include "framework/MarlowEventManager.h"

using MarlowFramework::MarlowEventManager;

namespace {
constexpr float KeptFadeSeconds = 1.5f;
}

void NightControl::OpenNightStatic(ENightDepth depth, float duration, float factor) {
  if (instance) return instance->OpenNight(depth, duration, factor);
  initialDepth = depth;
  initialFactor = factor;
}

void NightControl::CloseNightStatic(float duration) {
  if (instance) return instance->CloseNight(duration);
  initialDepth = ENightDepth::None;
  initialFactor = 0;
}

void NightControl::SwitchLampStatic(const std::vector<Ref<NightBrightField>>& fields, const std::string& facilityId,
                                    bool isOn) {
  for (Ref<NightBrightField> field : fields) {
    if (!field || !field->Look.empty()) continue;
    BrightFields[field].Set(facilityId, isOn);
    if (instance) instance->SwitchLamp(field, facilityId, isOn);
  }
}

void NightControl::ClearAllLampStatic() {
  // Switch off all lamps, even if there is no NightControl. The regions stay loaded when the scene changes, so their
  // lamps would still be on when the home scene is loaded again.
  for (auto [field, lamps] : BrightFields)
    if (field) field->ClearStatus();
  BrightFields.Clear();
}

void NightControl::SetEventNight(ENightDepth depth) {
  if (std::exchange(eventNightDepth, depth) != depth && instance) instance->ShowCurrentNightOrDay(KeptFadeSeconds);
}

void NightControl::OnWake() { instance = this; }

void NightControl::OnFirstFrame() {
  MarlowEventManager::Listen(this, &NightControl::OnNightOpenEvent);
  MarlowEventManager::Listen(this, &NightControl::OnNightCloseOpen);
  _storyNight = {initialDepth, initialFactor};
  if (initialDepth != ENightDepth::None || eventNightDepth != ENightDepth::None) ShowCurrentNightOrDay(0);
  for (auto [field, lamps] : BrightFields)
    for (auto [facilityId, isOn] : lamps) SwitchLamp(field, facilityId, isOn);
}

/// Adapts the three night cameras to the main camera's size and zoom. They draw before the main camera, so
/// BeforeRender() would be too late for this.
void NightControl::OnLateFrame() {
  if (!isRTSetup) return;
  const Asset<RenderTarget>& view = _viewTargets.front();
  if (view->Width() != std::max(LampRTPixelWidth(), 1) || view->Height() != std::max(LampRTPixelHeight(), 1)) {
    UninstallRT();
    SetupRT();
  }
  for (Ref<Camera> view : {_lampCamera, _brightCamera, _lampBeyondCamera})
    if (view) view->SetHalfHeight(Cam()->HalfHeight());
}

void NightControl::OnDestroyed() { Switch(false); }

void NightControl::OnNightOpenEvent(const NightOpenEvent& event) {
  OpenNight(event.depth, event.duration, event.factor);
}

void NightControl::OnNightCloseOpen(const NightCloseEvent& event) { CloseNight(event.duration); }

void NightControl::OpenNight(ENightDepth depth, float duration, float factor) {
  // The new night normally fades in from the current brightness, because an old night may still be fading out, or a
  // live event may have its own night. But if the story's previous night is still on, the new night starts from
  // daylight.
  const bool fromLightOfNow = eventNightDepth != ENightDepth::None || _storyNight.depth == ENightDepth::None;
  _storyNight = {depth, factor};
  _hidesEventNight = false;
  Show(_storyNight, duration, fromLightOfNow);
}

void NightControl::CloseNight(float duration) {
  _storyNight = {};
  ShowCurrentNightOrDay(duration);
}

NightControl::Night NightControl::CurrentNight() const {
  return eventNightDepth != ENightDepth::None && !_hidesEventNight ? Night{eventNightDepth, 1} : _storyNight;
}

void NightControl::ShowCurrentNightOrDay(float duration) {
  const Night night = CurrentNight();
  if (night.depth == ENightDepth::None) return ShowDay(duration);
  Show(night, duration, true);
}

void NightControl::Show(Night night, float duration, bool fromLightOfNow) {
  _fade.Stop();
  if (!isEnabled || !fromLightOfNow) SetFactor(0);
  Switch(true);
  if (duration <= 0) SetFactor(night.factor);
  SetNightDepth(night.depth);
  if (duration > 0) _fade = FadeTo(night.factor, duration);
}

void NightControl::ShowDay(float duration) {
  _fade.Stop();
  if (duration > 0) {
    _fade = FadeTo(0, duration).WhenComplete([this] { Switch(false); });
    return;
  }
  SetFactor(0);
  Switch(false);
}

Tween NightControl::FadeTo(float factor, float duration) {
  return tweens::Change(Object(), [this] { return _factor; }, {this, &NightControl::SetFactor}, factor, duration);
}

void NightControl::Switch(bool isEnable) {
  sound::SetState("Light", isEnable ? "Night" : "Day");
  isEnabled = isEnable;
  if (isEnable)
    SetupRT();
  else
    UninstallRT();
}

void NightControl::SwitchLamp(Ref<NightBrightField> field, const std::string& facilityId, bool isOn) {
  if (field) field->RefreshCurrentState(facilityId, isOn);
}

void NightControl::SetFactor(float factor) {
  UpdateFactor(_factor, factor, false);
  _factor = factor;
}

void NightControl::UpdateFactor(float oldFactor, float newFactor, bool force) {
  if (force || oldFactor != newFactor) ApplyFactor(newFactor);
}

void NightControl::SetNightDepth(ENightDepth depth) {
  if (std::exchange(nightDepth, depth) != depth) ApplyFactor(_factor);
}

void NightControl::ApplyFactor(float factor) {
  static const ParamKey DstColorMid = Params::Of("_DstColorMid"), DstColorTop = Params::Of("_DstColorTop");
  Asset<Material> material = CompositionMaterial();
  std::optional<NightDepthConfig> config = getNightDepthConfig(nightDepth);
  if (!material || !config) return;
  config->ColorMid.a *= factor;
  config->ColorTop.a *= factor;
  material->SetColour(DstColorMid, config->ColorMid);
  material->SetColour(DstColorTop, config->ColorTop);
  for (Ref<Camera> view : {_lampCamera, _brightCamera})
    if (view) view->SetBackground(config->LampCameraBg);
}

std::optional<NightControl::NightDepthConfig> NightControl::getNightDepthConfig(ENightDepth depth) const {
  auto found = std::ranges::find(_nightDepthConfigs, depth, &NightDepthConfig::Depth);
  return found == _nightDepthConfigs.end() ? std::nullopt : std::optional(*found);
}

Asset<Material> NightControl::CompositionMaterial() {
  if (!_colorComputeMatInst && _colorComputeMat) _colorComputeMatInst = _colorComputeMat->Copy();
  return _colorComputeMatInst;
}

Ref<Camera> NightControl::Cam() const { return Object()->Get<Camera>(); }
int NightControl::PixelWidth() const { return Cam()->PixelWidth(); }
int NightControl::PixelHeight() const { return Cam()->PixelHeight(); }
int NightControl::LampRTPixelWidth() const { return ToInt(static_cast<float>(PixelWidth()) / _rtRatio); }
int NightControl::LampRTPixelHeight() const { return ToInt(static_cast<float>(PixelHeight()) / _rtRatio); }

void NightControl::SetupRT() {
  if (!_lampCamera || !_brightCamera || !_lampBeyondCamera || isRTSetup || !isEnabled) return;
  SetUpNightCamera(_lampCamera, "_LampTex", DepthBuffer_0);
  SetUpNightCamera(_brightCamera, "_BrightTex", DepthBuffer_0);
  SetUpNightCamera(_lampBeyondCamera, "_LampBeyondTex", DepthBuffer_24);
  if (!SupportsFramebufferFetch() && !_mainRT)
    _mainRT = RenderTarget::Acquire(PixelWidth(), PixelHeight(), DepthBuffer_0);
  ApplyFactor(_factor);  // sets the colours again: the material may be new
}

void NightControl::SetUpNightCamera(Ref<Camera> camera, const std::string& texture, int depthBits) {
  camera->SetEnabled(true);
  camera->SetHalfHeight(Cam()->HalfHeight());
  camera->SetTarget(
      _viewTargets.emplace_back(RenderTarget::Acquire(LampRTPixelWidth(), LampRTPixelHeight(), depthBits)));
  isRTSetup = true;
  if (Asset<Material> material = CompositionMaterial())
    material->SetTexture(Params::Of(texture), camera->Target()->Picture());
}

void NightControl::UninstallRT() {
  isRTSetup = false;
  _colorComputeMatInst = nullptr;
  for (Ref<Camera> view : {_lampCamera, _brightCamera, _lampBeyondCamera}) {
    if (!view) continue;
    view->SetTarget(nullptr);
    view->SetEnabled(false);
  }
  for (const Asset<RenderTarget>& target : std::exchange(_viewTargets, {})) RenderTarget::Release(target);
  RenderTarget::Release(std::exchange(_mainRT, nullptr));
}

void NightControl::BeforeRender(Ref<Camera>) { SetupRT(); }

/// Darkens the finished picture. The night shader reads the picture from the screen, or from a copy of the screen.
/// Drawing to a separate texture would need twice the memory, because the texture would need its own depth buffer.
void NightControl::AfterRender(Ref<Camera>) {
  if (!isRTSetup) return;
  if (_mainRT) _mainRT->CopyFromScreen();
  // Without _mainRT the shader reads the screen, and it doesn't matter which source is passed.
  DoBlit(_mainRT ? _mainRT : _viewTargets.front(), nullptr);
}

void NightControl::DoBlit(Asset<RenderTarget> src, Asset<RenderTarget> dest) {
  RenderTarget::Copy(std::move(src), std::move(dest), CompositionMaterial());
}
