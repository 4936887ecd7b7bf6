#pragma once
#include "framework/RuntimeSingleton.h"

class HawaiiTripBonusNode;
class HawaiiTripCar;
class HawaiiTripCommand;
class HawaiiTripSceneElement;
class HawaiiTripStage;
class HawaiiTripZone;

/// The road trip's map. On waking it turns what was reached into commands: first those that restore it behind the
/// curtain, then those that play what was won since. Its things are found by the numbers that the sheet gives them.
class HawaiiTripSceneManager : public RuntimeSingleton<HawaiiTripSceneManager> {
 public:
  /// Requests are counted: the bars come back with the last one.
  void HideAllUI(bool isHide);
  /// The opening, a story or a basket is shown.
  PROPERTY bool IsUIHidden() const { return _hideUiCount > 0; }
  /// The scripts call it when the curtain has gone.
  void OnMubuDisappear();

  // ---- None outside the lists.
  Ref<HawaiiTripZone> GetHawaiiTripZone(int zoneIndex) const;
  Ref<HawaiiTripSceneElement> GetHawaiiTripSceneElement(int elementIndex) const;
  Ref<HawaiiTripStage> GetHawaiiTripSceneStage(int stageIndex) const;
  Ref<HawaiiTripBonusNode> GetBonusNode(int bonusNodeId) const;
  Ref<::HawaiiTripCar> GetHawaiiTripCar() const { return HawaiiTripCar; }
  Ref<HawaiiTripZone> GetHawaiiTripZoneFromStage(int stageIndex) const;
  /// None when a part of its list is no number.
  std::optional<std::vector<Ref<HawaiiTripSceneElement>>> GetHawaiiTripSceneElements(int stageIndex) const;
  /// A gust at that place, with its sound.
  void GetHawaiiTripZoneFX(Vector3 position);

  // ---- The opening.
  void GenCommandAtSlowStarts();
  void GenCommandByUserStageProcess(int stageIndex);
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
  /// What was won since is there at once.
  void Hurry();

  int _hideUiCount = 0;
  double _seenSince = std::numeric_limits<double>::infinity();
};
