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

/// A facility: a part of the home that can be repaired and can have different styles. Subclasses define how it is
/// drawn. The component is disabled while nothing is animated, to save time in each frame.
class FacilityBase : public Component, public IFacilityItem, public ILookAtTarget {
 public:
  enum class ENavMeshUpdateType : uint8_t { None, Never, Visibility };
  enum class EClickPopType { None, Duang, Sequence };
  enum class ELoopOption { None, Loop, NotLoop };
  /// How the drawings interpret the colour. MAOA: r multiplies the brightness, g is added to it, a is the alpha. RGBA:
  /// a normal tint. IIIA: only the alpha is used.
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

  // ---- Identity.
  PROPERTY Ref<Region> ParentRegion() const;
  void SetParentRegion(Ref<Region> region);
  PROPERTY const std::string& GUID() const { return fixedGUID; }
  /// Returns "region:facility", or an empty string if the facility has no region.
  PROPERTY std::string FacilityFullGUID() const override;
  virtual std::string ToString() const;
  PROPERTY Vector3 CenterWorldPos() const;
  Vector3 GetLookAtWorldPos() const override;
  PROPERTY Ref<PolygonCollider> HitCollider() const;

  // ---- Life cycle.
  /// Sets the facility up from its data, and calls Init() at the end.
  void CopyFrom(const FacilityRemodelData& remodelData);
  /// Returns the data that the facility was built from. Null if the facility is part of a prefab.
  PROPERTY Ref<const FacilityRemodelData> Remodel() const { return _remodel; }
  /// Only stores the data. CopyFrom() stores and applies it.
  void SetRemodel(Ref<const FacilityRemodelData> remodelData) { _remodel = remodelData; }
  /// Applies the visibility and the style from the gameplay data. Only the first call has an effect.
  void Init();
  /// Called at each load of the home. If the facility is repaired, shows the style that the player has chosen or won
  /// since the last load.
  void ApplyStyleFromRecord();
  /// Starts the sounds and effects that play while the home is shown, unless they are already playing.
  virtual void InitWhenEnterConstruct();
  virtual void DoBeforeDestroy() {}
  // Calls of Enable() and Disable() are counted: OnFrame() runs while Enable() was called more often than Disable().
  // EnableLogic() and DisableLogic() do the same.
  void Enable();
  /// Releases one call of Enable(). The facility stays visible.
  void Disable();
  void EnableLogic();
  void DisableLogic();

  // ---- Visibility and style.
  PROPERTY bool IsVisible() const { return isVisible; }
  /// If `withoutStoring` is true, the change isn't stored in the gameplay data.
  void SetVisible(bool pIsVisible, bool withoutStoring = false);
  PROPERTY const std::string& CurrentSelect() const { return currentSelect; }
  void SetDrawIndex(const std::string& selected) override;
  /// Shows the facility in its repaired state, in the player's style if there is one.
  void SetAsNew();
  /// Shows the facility in its broken state.
  void SetAsTrash();
  /// Returns true if the facility is in its broken state.
  virtual bool IsTrash() const;
  PROPERTY virtual Ref<Tracked> DrawObject() const;
  virtual void SetDrawObject(Ref<Tracked> value);
  void LoadDrawObject();
  virtual void LoadDrawObject(const std::string&) {}
  PROPERTY float DrawObjAlpha() const { return drawObjAlpha; }
  /// Returns the brightness factor of the region. Locked regions are darker.
  PROPERTY float colorMultiFinal() const;
  /// This isn't a normal colour: r is the region's brightness factor, g is added brightness, b is 0 and a is the alpha.
  PROPERTY Colour ColorFinal() const;
  /// Applies ColorFinal() to the drawings if it has changed. `isIncludeChildren` has no effect.
  void RefreshColor(bool isIncludeChildren = true);
  virtual void DoFadeAlpha(float, float) {}
  void PlayAnimation(const std::string& animName, ELoopOption loopOption);
  virtual void PlayAnimation(const std::string&, bool, ELoopOption, const std::string&) {}
  virtual bool IsPlayingAnimation(const std::string&) const { return false; }
  virtual bool IsAnimationLooping() const { return false; }
  void SwitchLamp(bool isOn);
  /// Switches on or off the blockers that keep characters from walking through the facility.
  void SetNavMeshVisible(bool pIsVisible);
  void UpdateNavMeshVisible(bool pIsVisible);

  // ---- Repair.
  PROPERTY const std::string& RepairID() const;
  /// Returns true if the facility has a repair and its region is unlocked, even after the repair.
  virtual bool IsRepairable() const;
  /// Creates the record of the repair if it doesn't exist.
  void CheckRepairData();
  /// Records the style as owned and selected. Doesn't charge its price, and doesn't show the style.
  virtual void BuyFacility(const std::string& selected);
  /// Some facilities have a parent facility. Shows the style that the player has chosen for the parent. Does nothing if
  /// there is no parent.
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
  /// Passes the drag on to the home's camera.
  void OnDrag(Vector2 delta);
  /// Passes the mouse wheel's movement on to the home's camera, which ignores it.
  void OnScroll(float delta);
  PROPERTY static Ref<UIDraggableCamera> DraggableCamera();
  /// Clears the reference to the home's camera. Called when the player leaves the home scene.
  static void Clear();
  /// Adds a screenplay that taps on the facility can start. `isTemp` has no effect.
  void AddInteractScreenplay(const std::string& screenplayName, InteractScreenplay::TriggerState state, bool isTemp);
  void RemoveInteractScreenplay(const std::string& screenplayName);

  // ---- Pops: the facility bounces when it is tapped or chosen.
  PROPERTY EClickPopType PopType() const;
  PROPERTY bool CanPop() const;
  PROPERTY bool CanChosenPop() const;
  void DoClickPop();
  virtual void DoChosenPop();
  /// Returns the centre of the tap area's lower edge.
  Vector3 FindClickPopPos() const;
  void SaveTransformData();
  /// Moves the facility back to the place and the parent that SaveTransformData() has stored.
  void LoadTransformData();

  // ---- Construct effects: animations for a repair or a new style. At its end, an effect restores the alpha that the
  // facility had when the effect was requested. So make the facility visible before the request.
  void ShowConstructFx(const std::string& fxName, float delay, Vector3 slideStart, float slideSeconds, bool isShowFade,
                       Callback<void()> onComplete) override;
  void ShowConstructFx(const std::string& fxName);
  PROPERTY bool CanExtraStyleAnimate() const;
  /// Plays the effect that is common to all facilities. If this facility doesn't support it, nothing happens and
  /// `onComplete` isn't called.
  void DoCommonConstructAnimation(Callback<void()> onComplete);
  PROPERTY bool IsInConstructFx() const { return isInConstructFx; }
  /// Ends the current effect and the delayed effect immediately, and calls their callbacks.
  virtual void EndConstructFx();
  void RemoveManualConstructFx();

 protected:
  void OnWake() override;
  void OnFrame() override;
  void OnDestroyed() override;

  virtual void copyFromImpl(const FacilityRemodelData&) {}
  /// For subclasses that load their drawing and their style themselves: they do this here and return true.
  virtual bool InitImpl() { return false; }
  /// Tints the drawings with `currentColor`. The parameter has no effect.
  virtual void RefreshColorImpl(bool) {}
  virtual void SetVisibleImpl(bool, bool) {}
  virtual void DoClickPopImpl();
  virtual void PreviewConstructFx();
  void ShowWarning(const std::string& textId);
  void StoreStyleAndUpdateLamps(const std::string& selected);
  /// Applies the current colour to new drawings, which would otherwise be white.
  void ApplyColorToNewDrawings();
  static void SetRendererVisible(Ref<SpriteDrawing> renderer, bool isShown);
  void FadeRenderers(const std::vector<Ref<SpriteDrawing>>& renderers, float alpha, float duration) const;

  AUTHORED std::string drawObjName;
  AUTHORED bool isFixed = false;  // always looks the same, whatever its style
  AUTHORED float drawObjAlpha = 1;
  AUTHORED EColorMode colorMode = EColorMode::MAOA;
  Colour currentColor{0, 0, 0, 0};  // the last colour that the drawings got

 private:
  struct FxRequest {
    std::string fxName;
    Vector3 slideStart;
    float slideSeconds = 0;
    bool isShowFade = false;
    Callback<void()> onComplete;
  };

  std::string FirstRepairedStyle() const;
  bool IsInUnlockedRegion() const;
  bool OffersStyles() const;
  void AnswerClick();
  void StartInteractScreenplay();
  void ShowLongPressArrow();
  void StepChooseBlink();
  void SetAlphaNow(float alpha);
  std::string ConstructFxTimerName() const;
  bool RefusesConstructFx(const std::string& fxName) const;
  void StartDelayedConstructFx();
  void StartConstructFx(const FxRequest& request);
  void AttachToEffect(FxObject& fx, Ref<SceneObject> holder);
  /// Gives the facility the colour and alpha that the running construct effect has in this frame.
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
  Ref<SceneObject> _emitter;  // plays the ambient sound
  bool _isEntered = false;    // InitWhenEnterConstruct() was called
  std::string namePrefix;
  std::string currentSelect = "0";
  bool inited = false;
  bool isResourceLoad = false;  // false: SetVisible(true) loads the drawing again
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
