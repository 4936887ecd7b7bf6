#pragma once
#include "engine/draw/CameraEffects.h"
#include "engine/motion/tweens/Tween.h"
#include "framework/MarlowGameEvent.h"
#include "home/scene/night/NightBrightField.h"

namespace engine {
class Material;
}

/// On the home's camera: darkens its picture, but for what three small cameras see of lamps and their light.
class NightControl : public CameraHook {
 public:
  enum class ENightDepth { None = -1, Light, Middle, Dark };
  struct NightDepthConfig {
    ENightDepth Depth = ENightDepth::None;
    Colour ColorMid;
    Colour ColorTop;
    Colour LampCameraBg{0, 0, 0, 0};
  };
  class NightOpenEvent : public MarlowFramework::MarlowGameEvent {
   public:
    ENightDepth depth = ENightDepth::None;
    float duration = 0;
    float factor = 0;
  };
  class NightCloseEvent : public MarlowFramework::MarlowGameEvent {
   public:
    float duration = 0;
  };
  static constexpr int DepthBuffer_0 = 0;
  static constexpr int DepthBuffer_24 = 24;

  // Without a controller these are noted for every one that starts later.
  static void OpenNightStatic(ENightDepth depth, float duration, float factor);
  /// One that reaches a controller leaves the noted night alone.
  static void CloseNightStatic(float duration);
  static void SwitchLampStatic(const std::vector<Ref<NightBrightField>>& fields, const std::string& facilityId,
                               bool isOn);
  static void ClearAllLampStatic();
  /// A night that fades into the day is none.
  static bool IsNight() { return instance && instance->NightOfNow().depth != ENightDepth::None; }
  /// A live event that lasts all night: until None ends it, every morning is this night. Then it is what the story
  /// asked for last.
  static void KeepNight(ENightDepth depth);
  /// For a scene that tells of a morning: the event's night comes back only with the next homecoming.
  static void LetDayBreak() {
    if (instance) instance->_hasDayBroken = true;
  }

  /// Both stop a fade that is running.
  void OpenNight(ENightDepth depth, float duration, float factor);
  void CloseNight(float duration);
  void Switch(bool isEnable);
  void SwitchLamp(Ref<NightBrightField> field, const std::string& facilityId, bool isOn);
  void SetupRT();
  void UninstallRT();
  void ApplyFactor(float factor);
  void UpdateFactor(float oldFactor, float newFactor, bool force);
  std::optional<NightDepthConfig> getNightDepthConfig(ENightDepth depth) const;
  void DoBlit(Asset<RenderTarget> src, Asset<RenderTarget> dest);

  PROPERTY float Factor() const { return _factor; }
  void SetFactor(float factor);
  PROPERTY ENightDepth NightDepth() const { return nightDepth; }
  void SetNightDepth(ENightDepth depth);
  PROPERTY Ref<Camera> Cam() const;
  PROPERTY int PixelWidth() const;
  PROPERTY int PixelHeight() const;
  PROPERTY int LampRTPixelWidth() const;
  PROPERTY int LampRTPixelHeight() const;

  void BeforeRender(Ref<Camera> camera) override;
  void AfterRender(Ref<Camera> camera) override;

  bool isRTSetup = false;
  bool isEnabled = false;

 protected:
  void OnWake() override;
  void OnFirstFrame() override;
  void OnLateFrame() override;
  void OnDestroyed() override;

 private:
  void OnNightOpenEvent(const NightOpenEvent& event);
  void OnNightCloseOpen(const NightCloseEvent& event);
  struct Night {
    ENightDepth depth = ENightDepth::None;
    float factor = 0;
  };
  /// The event's, or else the story's. None by day.
  Night NightOfNow() const;
  void ShowWhatHolds(float duration);
  void Show(Night night, float duration, bool fromLightOfNow);
  void ShowDay(float duration);
  Tween FadeTo(float factor, float duration);
  /// None without a template.
  Asset<Material> Composition();
  void SetUpView(Ref<Camera> camera, const std::string& texture, int depthBits);

  static inline Ref<NightControl> instance;
  static inline ENightDepth initialDepth = ENightDepth::None;
  static inline float initialFactor = 0;
  static inline ENightDepth keptDepth = ENightDepth::None;
  static inline Table<Ref<NightBrightField>, Table<std::string, bool>> BrightFields;

  AUTHORED Ref<Camera> _lampCamera;
  AUTHORED Ref<Camera> _brightCamera;
  AUTHORED Ref<Camera> _lampBeyondCamera;
  AUTHORED Asset<Material> _colorComputeMat;
  AUTHORED float _rtRatio = 2;
  AUTHORED std::vector<NightDepthConfig> _nightDepthConfigs;
  Asset<Material> _colorComputeMatInst;
  Asset<RenderTarget> _mainRT;
  std::vector<Asset<RenderTarget>> _viewTargets;  // to give back also when the cameras have gone first
  Night _asked;                                   // by the story
  bool _hasDayBroken = false;
  float _factor = -1;
  ENightDepth nightDepth = ENightDepth::None;
  Tween _fade;
};
