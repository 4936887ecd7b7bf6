#pragma once
#include "framework/RuntimeSingleton.h"

class HawaiiTripBonusNode;
class HawaiiTripCar;
class HawaiiTripCommand;
class HawaiiTripSceneElement;
class HawaiiTripStage;
class HawaiiTripZone;

/// The map of the road trip. When it is created, it turns the player's progress into commands. The first ones restore
/// the saved state while the curtain between the scenes is shut. The others show what the player has won since, with
/// animations. The sheet HawaiiTripStageInfo refers to the map's objects by their index.
class HawaiiTripSceneManager : public RuntimeSingleton<HawaiiTripSceneManager> {
 public:
  /// Hides or shows the status bar. Calls are counted: the bar is shown again after as many calls with false as with
  /// true.
  void HideAllUI(bool isHide);
  /// True during the map's opening, during a story, and while a basket is being opened.
  PROPERTY bool IsUIHidden() const { return _hideUiCount > 0; }
  /// Called by scripts when the curtain between the scenes has disappeared.
  void OnMubuDisappear();

  // ---- Objects of the map. These functions return null if the index doesn't exist.
  Ref<HawaiiTripZone> GetHawaiiTripZone(int zoneIndex) const;
  Ref<HawaiiTripSceneElement> GetHawaiiTripSceneElement(int elementIndex) const;
  Ref<HawaiiTripStage> GetHawaiiTripSceneStage(int stageIndex) const;
  Ref<HawaiiTripBonusNode> GetBonusNode(int bonusNodeId) const;
  Ref<::HawaiiTripCar> GetHawaiiTripCar() const { return HawaiiTripCar; }
  Ref<HawaiiTripZone> GetHawaiiTripZoneFromStage(int stageIndex) const;
  /// Returns nullopt if the stage's ElementIDs contain something that isn't a number.
  std::optional<std::vector<Ref<HawaiiTripSceneElement>>> GetHawaiiTripSceneElements(int stageIndex) const;
  /// Shows a gust of wind at this position, with its sound.
  void GetHawaiiTripZoneFX(Vector3 position);

  // ---- Commands that open the map.
  /// Queues no commands of its own. Only starts the next command that is waiting.
  void GenCommandAtSlowStarts();
  /// Queues the commands that restore the map up to this stage, without animations.
  void GenCommandByUserStageProcess(int stageIndex);
  /// Queues the commands that open the next stages, up to this one, with animations.
  void GenCommandByTargetProcess(int stageIndexToOpen);

  std::vector<Ref<HawaiiTripStage>> HawaiiTripStages;
  std::vector<Ref<HawaiiTripZone>> HawaiiTripZones;
  std::vector<Ref<HawaiiTripSceneElement>> HawaiiTripSceneElements;
  Ref<::HawaiiTripCar> HawaiiTripCar;
  std::vector<Ref<HawaiiTripBonusNode>> HawaiiTripBonusNodes;
  Ref<SceneObject> HawaiiZoneFXNode;

 protected:
  void OnWake() override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnFixedStep() override;
  void OnDisabled() override;
  void OnDestroyed() override;

 private:
  /// Skips the animations that show what the player has won.
  void SkipAnimation();

  int _hideUiCount = 0;
  double _seenSince = std::numeric_limits<double>::infinity();
};
