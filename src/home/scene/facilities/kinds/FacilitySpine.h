#pragma once
#include "engine/motion/skeletons/SkeletonSprite.h"
#include "home/scene/facilities/FacilityRecords.h"

/// A facility that a skeleton draws. It has one only while it is visible.
class FacilitySpine : public FacilityBase {
 public:
  static constexpr const char* DefaultSpineSkin = "default";

  using FacilityBase::LoadDrawObject;
  using FacilityBase::PlayAnimation;
  PROPERTY const std::string& spineName() const { return drawObjName; }
  void SetSpineName(const std::string& name) { drawObjName = name; }
  PROPERTY Ref<Tracked> DrawObject() const override;
  void SetDrawObject(Ref<Tracked> value) override;
  void LoadDrawObject(const std::string& objName) override;
  void DoFadeAlpha(float alpha, float duration) override;
  /// With isFast it stands at its end at once.
  void PlayAnimation(const std::string& animName, bool isFast, ELoopOption loopOption,
                     const std::string& skin) override;
  void OnClick() override;
  /// What taps play in turn.
  PROPERTY const std::vector<std::string>& IdleAnimationNames();
  void refreshIdleAnimationNames();
  void SetSpineMaterialsColor(Colour colour);
  void ClearMPB();

 protected:
  void copyFromImpl(const FacilityRemodelData& remodelData) override;
  void RefreshColorImpl(bool isIncludeChildren) override;
  void SetVisibleImpl(bool pIsVisible, bool notUpdateIndex) override;
  void DoClickPopImpl() override;

 private:
  void PlaceSkeleton();
  void SetMeshRendererMaterialColor(Ref<Drawing> renderer, Colour colour);
  DrawValues& GetMPB(Ref<Drawing> renderer, int slot);
  float getAlpha() const;
  void setAlpha(float alpha);

  AUTHORED Ref<SkeletonSprite> drawObject;
  AUTHORED std::string animationName;
  AUTHORED std::string skinName;
  size_t currentPlayPopIdleAnimIndex = 0;
  std::vector<std::string> idleAnimationNames;
  Table<Ref<Drawing>, std::vector<DrawValues>> dictMPB;  // for the skeleton and its parts, by slot
  std::string currentAnimation;
  std::string currentSkin;
};

class FacilitySpine_RemodelData : public FacilityRemodelData {
 public:
  Ref<FacilityBase> Remodel() const override;
  PROPERTY const std::string& AnimationName() const { return s0; }
  PROPERTY const std::string& SkinName() const { return s1; }

  std::string s0;
  std::string s1;
};

/// Reserved for several skeletons; its record builds nothing.
class FacilitySpines : public FacilityBase {
 public:
  static constexpr const char* DefaultSpineSkin = "default";
  std::vector<Ref<SkeletonSprite>> drawObjects;
  int capacity = 0;
};

class FacilitySpines_RemodelData : public FacilityRemodelData {};
