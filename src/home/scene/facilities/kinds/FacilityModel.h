#pragma once
#include "home/scene/facilities/FacilityRecords.h"

namespace engine {
class Animator;
}

/// A facility that is drawn by a 3D model. The model is tilted to match the perspective of the painted home. Its
/// animator only advances while this component is enabled: PlayAnimation() enables it until the animation ends.
class FacilityModel : public FacilityBase {
 public:
  using FacilityBase::LoadDrawObject;
  using FacilityBase::PlayAnimation;
  PROPERTY const std::string& modelName() const { return drawObjName; }
  /// Only stores the name. LoadDrawObject(name) also loads the model.
  void SetModelName(const std::string& name) { drawObjName = name; }
  PROPERTY Ref<Tracked> DrawObject() const override;
  void SetDrawObject(Ref<Tracked> value) override;
  void LoadDrawObject(const std::string& objName) override;
  /// Rotation around the vertical axis in degrees. Has no effect before ApplyModelDegree() is called.
  PROPERTY float ModelDegree() const { return modelDegree; }
  void SetModelDegree(float degree) { modelDegree = degree; }
  void ApplyModelDegree();
  void SetModelShadowVisible(bool isShown);
  /// Uses only `animName`: models have no skins, and their animator decides which animations loop.
  void PlayAnimation(const std::string& animName, bool isFast, ELoopOption loopOption,
                     const std::string& skin) override;
  bool IsPlayingAnimation(const std::string& name) const override;
  bool IsAnimationLooping() const override;
  void ModelIdleReset();
  /// Advances the animation by one frame.
  void UpdateAnimator();

 protected:
  void OnFrame() override;
  void copyFromImpl(const FacilityRemodelData& remodelData) override;
  bool InitImpl() override;
  void SetVisibleImpl(bool pIsVisible, bool withoutStoring) override;

 private:
  void CreateModel();
  Ref<SceneObject> DegreeWrapper();
  void playAnimationModel(const std::string& animName);

  AUTHORED Ref<SceneObject> drawObject;
  AUTHORED float modelDegree = 0;
  AUTHORED bool isModelShadowVisible = false;
  AUTHORED int modelShadowIndex = 0;
  Ref<Animator> animator;
  std::string currentAnimation;
  bool _isAnimating = false;  // Enable() was called for the current animation
};

class FacilityModel_RemodelData : public FacilityRemodelData {
 public:
  Ref<FacilityBase> Remodel() const override;
  PROPERTY float ModelDegree() const { return s0; }
  PROPERTY bool IsModelShadowVisible() const { return s1; }
  PROPERTY uint8_t ModelShadowIndex() const { return s2; }

  float s0 = 0;
  bool s1 = false;
  uint8_t s2 = 0;
};
