#pragma once
#include "framework/MarlowGameEvent.h"
#include "home/scene/facilities/FacilityTransformSaver.h"
#include "home/scene/facilities/IFacilityItem.h"
#include "home/scene/facilities/ILookAtTarget.h"
#include "home/story/InteractScreenplay.h"

namespace engine {
class PolygonCollider;
class SpriteDrawing;
}  // namespace engine
class FacilityAnimationData;
class FacilityGameplayData;
class BrightFieldConfig;
class BrightFieldRemodelData;
class FacilityRemodelData;
class FxObject;
class NightBrightField;
class PolygonColliderData;
class Region;
class RepairData;
class SpriteRendererData;
class TransformData;
class TransformTreeNode;
class UIDraggableCamera;

/// A piece of the home that can be shown, hidden and redecorated; its kinds say how it is drawn. At rest it is switched
/// off and costs nothing a frame.
class FacilityBase : public Component, public IFacilityItem, public ILookAtTarget {
 public:
  enum class ENavMeshUpdateType : uint8_t { None, Never, Visibility };
  enum class EClickPopType { None, Duang, Sequence };
  enum class ELoopOption { None, Loop, NotLoop };
  /// How its drawings read the colour: as factor, added brightness and alpha; as a tint; or the alpha alone.
  enum class EColorMode : uint8_t { MAOA, RGBA, IIIA };
  using RemodelData = FacilityRemodelData;
  using PolygonColliderData = ::PolygonColliderData;
  using TransformData = ::TransformData;
  using TransformTreeNode = ::TransformTreeNode;
  using SpriteRendererData = ::SpriteRendererData;
  using BrightFieldConfig = ::BrightFieldConfig;
  using BrightFieldRemodelData = ::BrightFieldRemodelData;

  class EventFacilityClickEvent : public MarlowFramework::MarlowGameEvent {
   public:
    std::string FacilityId;
  };

  FacilityBase();

  // ---- Who it is.
  PROPERTY Ref<Region> ParentRegion() const;
  void SetParentRegion(Ref<Region> region);
  PROPERTY const std::string& GUID() const { return fixedGUID; }
  /// Empty without a region.
  PROPERTY std::string FacilityFullGUID() const override;
  virtual std::string ToString() const;
  PROPERTY Vector3 CenterWorldPos() const;
  Vector3 GetLookAtWorldPos() const override;
  PROPERTY Ref<PolygonCollider> HitCollider() const;

  // ---- Its life.
  /// Ends with Init.
  void CopyFrom(const FacilityRemodelData& remodelData);
  /// What it was built from; none for one that stands in a template.
  PROPERTY Ref<const FacilityRemodelData> Remodel() const { return _remodel; }
  void SetRemodel(Ref<const FacilityRemodelData> remodelData) { _remodel = remodelData; }
  /// Takes the look that the game remembers. Runs once.
  void Init();
  /// At each load: the player may have won a style meanwhile, which shows on what stands repaired.
  void TakeStyleOfRecord();
  /// Starts what plays while the home is shown, unless it runs already.
  virtual void InitWhenEnterConstruct();
  virtual void DoBeforeDestroy() {}
  // Holds on the frame step; each is given back once.
  void Enable();
  void Disable();
  void EnableLogic();
  void DisableLogic();

  // ---- Its look.
  PROPERTY bool IsVisible() const { return isVisible; }
  /// With notUpdateIndex the game does not remember it.
  void SetVisible(bool pIsVisible, bool notUpdateIndex = false);
  PROPERTY const std::string& CurrentSelect() const { return currentSelect; }
  void SetDrawIndex(const std::string& selected) override;
  /// Shows it repaired, in the player's style if there is one.
  void SetAsNew();
  void SetAsTrash();
  virtual bool IsTrash() const;
  PROPERTY virtual Ref<Tracked> DrawObject() const;
  virtual void SetDrawObject(Ref<Tracked> value);
  void LoadDrawObject();
  virtual void LoadDrawObject(const std::string&) {}
  PROPERTY float DrawObjAlpha() const { return drawObjAlpha; }
  PROPERTY float colorMultiFinal() const;
  /// No tint: the region's factor of brightness, added brightness, 0, alpha.
  PROPERTY Colour ColorFinal() const;
  void RefreshColor(bool isIncludeChildren = true);
  virtual void DoFadeAlpha(float, float) {}
  void PlayAnimation(const std::string& animName, ELoopOption loopOption);
  virtual void PlayAnimation(const std::string&, bool, ELoopOption, const std::string&) {}
  virtual bool IsPlayingAnimation(const std::string&) const { return false; }
  /// What it plays has no end.
  virtual bool IsAnimationLooping() const { return false; }
  void SwitchLamp(bool isOn);
  void SetNavMeshVisible(bool pIsVisible);
  void UpdateNavMeshVisible(bool pIsVisible);

  // ---- Its repair.
  PROPERTY const std::string& RepairID() const;
  virtual bool IsRepairable() const;
  void CheckRepairData();
  virtual void BuyFacility(const std::string& selected);
  /// Takes the style of the facility that it follows.
  void AutoSelectParentIndex();
  virtual void InheritParentRepairData(Ref<RepairData> parentRepairData);
  void TriggerRepairSelect(const std::string& screenplayName);
  virtual void TriggerRepairSelect(const std::string& screenplayName,
                                   const std::vector<Ref<FacilityBase>>& extraFacilityList,
                                   Callback<void(bool)> onRepairComplete);
  void StartChooseBlink();
  void StopChooseBlink();

  // ---- Touch.
  virtual void OnClick();
  void OnPress(bool isPressed);
  void OnLongPress();
  void OnDrag(Vector2 delta);
  void OnScroll(float delta);
  PROPERTY static Ref<UIDraggableCamera> DraggableCamera();
  /// Forgets the camera, when the home is left.
  static void Clear();
  void AddInteractScreenplay(const std::string& screenplayName, InteractScreenplay::TriggerState state, bool isTemp);
  void RemoveInteractScreenplay(const std::string& screenplayName);

  // ---- Pops.
  PROPERTY EClickPopType PopType() const;
  PROPERTY bool CanPop() const;
  PROPERTY bool CanChosenPop() const;
  void DoClickPop();
  virtual void DoChosenPop();
  /// The middle of its tap area's lower edge.
  Vector3 FindClickPopPos() const;
  void SaveTransformData();
  void LoadTransformData();

  // ---- Construct effects. Afterwards it has the alpha from before the request, so show it first.
  void ShowConstructFx(const std::string& fxName, float delay, Vector3 posOffset, float durationOffset, bool isShowFade,
                       Callback<void()> onComplete) override;
  void ShowConstructFx(const std::string& fxName);
  PROPERTY bool CanExtraStyleAnimate() const;
  /// A facility that has no such animation does not call back.
  void DoCommonConstructAnimation(Callback<void()> onComplete);
  PROPERTY bool IsInConstructFx() const { return isInConstructFx; }
  /// Ends the effect that runs and the one that waits, at once and with their callbacks.
  virtual void EndConstructFx();
  void RemoveManualConstructFx();

 protected:
  void OnWake() override;
  void OnFrame() override;
  void OnDestroyed() override;

  virtual void copyFromImpl(const FacilityRemodelData&) {}
  /// True when the kind has loaded its look itself.
  virtual bool InitImpl() { return false; }
  virtual void RefreshColorImpl(bool) {}
  virtual void SetVisibleImpl(bool, bool) {}
  virtual void DoClickPopImpl();
  virtual void PreviewConstructFx();
  void Warn(const std::string& textId);
  void StoreStyle(const std::string& selected);
  /// Gives its colour to drawings that are new, and would be white.
  void RefreshLook();
  static void ShowRenderer(Ref<SpriteDrawing> renderer, bool isShown);
  void FadeRenderers(const std::vector<Ref<SpriteDrawing>>& renderers, float alpha, float duration) const;

  AUTHORED std::string drawObjName;
  AUTHORED bool isFixed = false;  // it has one look, whatever its style
  AUTHORED float drawObjAlpha = 1;
  AUTHORED EColorMode colorMode = EColorMode::MAOA;
  Colour currentColor{0, 0, 0, 0};  // as last given to the drawings

 private:
  struct FxRequest {
    std::string fxName;
    Vector3 posOffset;
    float durationOffset = 0;
    bool isShowFade = false;
    Callback<void()> onComplete;
  };

  std::string FirstRepairedStyle() const;
  bool IsInUnlockedRegion() const;
  bool OffersStyles() const;
  void AnswerClick();
  void StartInteractScreenplay();
  void ShowArrow();
  void StepChooseBlink();
  void SetAlphaNow(float alpha);
  std::string ConstructFxTimer() const;
  bool RefusesConstructFx(const std::string& fxName) const;
  void StartWaitingConstructFx();
  void StartConstructFx(const FxRequest& request);
  void HangInEffect(FxObject& fx, Ref<SceneObject> holder);
  void StepConstructFx();
  void OnConstructFxEnd();

  AUTHORED Ref<Region> parentRegion;
  AUTHORED std::string fixedGUID;
  AUTHORED bool isTriggerClickEvent = false;
  AUTHORED bool isVisible = true;
  AUTHORED bool isForceUpdateNavMesh = false;
  AUTHORED ENavMeshUpdateType navMeshType = ENavMeshUpdateType::None;
  AUTHORED std::vector<Ref<SceneObject>> navMeshObjs;
  AUTHORED float colorAddIntensity = 0;
  AUTHORED std::string audioEventName;
  AUTHORED Ref<PolygonCollider> hitCollider;
  AUTHORED std::vector<Ref<NightBrightField>> brightFields;

  Ref<const FacilityRemodelData> _remodel;
  Shared<FacilityGameplayData> gameplayData;
  Ref<Tracked> _drawObject;
  void RefreshSound();
  Ref<SceneObject> _emitter;  // of its ambient sound
  bool _isEntered = false;    // the home has been shown with it
  std::string namePrefix;
  std::string currentSelect = "0";
  bool inited = false;
  bool isResourceLoad = false;  // its look was asked for while it was visible
  int enableCount = 0;
  FacilityTransformSaver mTransDataSaver;
  bool isChooseBlink = false;
  float blinkTime = 0;

  std::optional<FxRequest> _waitingFx;
  bool isInConstructFx = false;
  bool _fadesInAfterFx = false;
  float alphaFxSave = 1;
  Ref<FxObject> currentConstructFx;
  Ref<FxObject> manualDespawnConstructFx;
  Ref<FacilityAnimationData> currentAnimationData;
  Callback<void()> onConstructFxComplete;

  static inline Ref<FacilityBase> lastInteractFacility;
  static inline Ref<UIDraggableCamera> sDraggableCamera;
};
