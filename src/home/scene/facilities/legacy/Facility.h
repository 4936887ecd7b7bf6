#pragma once
#include "engine/draw/SpriteDrawing.h"
#include "home/scene/facilities/FacilityBase.h"

namespace engine {
class Animator;
class SkeletonSprite;
}  // namespace engine
class VirtualBoxModel;

namespace Deprecated::Tessel::Construct {

/// The facility class of old prefabs. It can be drawn as a sprite, a model, a skeleton or an effect. Regions no longer
/// create such facilities. They don't bounce when tapped, and the player can't choose their style.
class Facility : public FacilityBase {
 public:
  enum class DrawType { None = 0, Atlas = 1, Model = 3, Spine = 4, Fx = 5, CSpine = 6 };

  using FacilityBase::LoadDrawObject;
  using FacilityBase::PlayAnimation;
  using FacilityBase::TriggerRepairSelect;

  /// Returns the text of the object's LastingId component.
  PROPERTY std::string GUID() const;
  PROPERTY std::string FacilityFullGUID() const override;
  /// Returns "x,y,degree,animation,skin".
  std::string GetFacilityData() const;
  /// Same as InitWhenEnterConstruct().
  void InitWhenEnterContruct();
  /// Ends the construct effects (repair animations) of all facilities of this class. FxManager must call this function,
  /// because it only finds facilities that belong to a region.
  static void EndConstructEffects();

  /// Loads the drawing of the type FacilityDrawType: a sprite, model, skeleton or effect.
  void LoadSprite();
  void LoadSprite(const std::string& atlasName, const std::string& spriteName);
  void LoadDrawObject(const std::string& objName) override;
  void GenerateRepeatSprite();
  void SetOtherFacilitySpriteRenders(const std::vector<Ref<SpriteDrawing>>& renderers);
  void DoFadeAlpha(float alpha, float duration) override;
  /// Returns the current style, not the name of its sprite.
  PROPERTY const std::string& CurrentSpriteSelect() const;
  /// Returns true if the facility is broken, or shows a sprite of the broken state.
  bool IsTrash() const override;

  void SetModelShadowVisible(bool isShown);
  void ApplyModelDegree();
  void ModelIdleReset();
  /// Advances the model's animation by one frame.
  void UpdateAnimator();
  void PlayAnimation(const std::string& animationName, bool isFast, ELoopOption loopOption,
                     const std::string& skinName) override;
  void PlayAnimationModel(const std::string& animationName);
  void PlayAnimationSpine(const std::string& animationName, bool isFast, ELoopOption loopOption,
                          const std::string& skinName);
  /// Only checks the model's animation. Always returns false for skeletons.
  bool IsPlayingAnimation(const std::string& animationName) const override;

  /// Returns true if the facility has a repair and its region is unlocked, even after the repair.
  bool IsRepairable() const override;
  void TriggerRepairSelect(const std::string& screenplayName, const std::vector<Ref<FacilityBase>>& extraFacilityList,
                           Callback<void(bool)> onRepairComplete) override;
  /// Records the style as owned and selected, and sends this change to analytics. Doesn't show the style.
  void BuyFacility(const std::string& selected) override;
  void InheritParentRepairData(Ref<RepairData> parentRepairData) override;
  void OnClick() override;
  void DoChosenPop() override;

  /// True if the boxes that represent the facility in layout tools are shown.
  PROPERTY bool IsVirtualBoxVisible() const;
  void SetIsVirtualBoxVisible(bool isShown);
  /// Adds a box that represents the facility in layout tools.
  void AddVirtualBoxModel(Ref<VirtualBoxModel> model);

  DrawType FacilityDrawType = DrawType::Atlas;
  std::string AtlasName;
  std::string SpriteName;  // name of the sprite, model, skeleton or effect
  bool NoNeedLoadSprite = false;
  bool HasRepeatMark = false;
  Ref<SpriteDrawing> FacilitySpriteRenderer;
  Ref<SkeletonSprite> FacilitySpine;
  std::string AnimationName;
  std::string SkinName;
  std::vector<std::string> IdleAnimationNames;
  Ref<SceneObject> GoFacilityModel;
  float ModelDegree = 0;
  bool IsModelShadowVisible = false;
  int ModelShadowIndex = 0;
  Ref<FxObject> FacilityFx;
  Ref<SceneObject> VirtualBoxContainer;

 protected:
  void OnWake() override;
  void OnFrame() override;
  bool InitImpl() override;
  void RefreshColorImpl(bool isIncludeChildren) override;
  void SetVisibleImpl(bool pIsVisible, bool withoutStoring) override;
  void DoClickPopImpl() override;
  void PreviewConstructFx() override;

 private:
  void DestroyDrawObject();
  void CreateModel();
  void CreateSkeleton();
  void StartEffect();
  void ForgetEffect();
  void TintSkeleton();
  void ApplyAlpha(float alpha);
  void ChangeAndReport(const std::string& kind, const std::function<void()>& change);

  static inline std::vector<Ref<Facility>> _instances;
  std::vector<Ref<SpriteDrawing>> otherFacilitySpriteRenders;
  std::vector<Ref<VirtualBoxModel>> _virtualBoxModels;
  Ref<Animator> _animator;
  std::string _currentAnimation;
  size_t currentPlayPopIdleAnimIndex = 0;
  bool _isResourceLoad = false;
};

}  // namespace Deprecated::Tessel::Construct
