#pragma once
#include "home/scene/facilities/FacilityBase.h"
#include "home/story/actions/ScreenplayAction.h"

class FacilityPlayAnimation : public TriggeredAction {
 public:
  std::string FacilityGUID;
  std::string AnimationName;
  std::string SkinName = "default";
  FacilityBase::ELoopOption LoopOption = FacilityBase::ELoopOption::None;
  float Delay = 0;  // if set, the action doesn't wait for the end of the animation
  bool IsFastFinish = false;

 protected:
  void Enter() override;
  void DoAction() override;
  void Step() override;

 private:
  Ref<FacilityBase> _facility;
};

class FacilityVisible : public ScreenplayAction {
 public:
  std::string FacilityGUID;
  std::vector<std::string> FacilityGUIDArray;
  bool IsVisible = false;
  bool IsFastFinish = false;
  bool IsRevertOnInterrupt = false;

 protected:
  void Enter() override;
  void Step() override;
  void OnScreenplayEnd(bool isInterrupt) override;

 private:
  struct Changed {
    Ref<FacilityBase> facility;
    bool wasVisible = false;
  };
  std::vector<Changed> _changed;
};

class FacilitySetNew : public ScreenplayAction {
 public:
  std::vector<std::string> FacilityGUIDArray;
  std::string ForceStyle;

 protected:
  void Enter() override;
};

/// Shows the facilities in their broken state.
class FacilitySetTrash : public ScreenplayAction {
 public:
  std::vector<std::string> FacilityGUIDArray;

 protected:
  void Enter() override;
};

class FacilityConstructFx : public ScreenplayAction {
 public:
  std::string FacilityGUID;
  std::string FxName;
  bool IsFastFinish = false;

 protected:
  void Enter() override;
};

/// Lets the player choose a style for the first facility; the other facilities change with it. If the player confirms,
/// sends the event "RepairSelect_" + style to all screenplays. If the player cancels, interrupts the screenplay of the
/// first actor, which is normally this screenplay.
class RepairSelect : public ScreenplayAction {
 public:
  std::vector<std::string> TargetFacilityArray;
  bool IsExecuteQuestLua = true;

 protected:
  void Enter() override;
  void OnScreenplayEnd(bool isInterrupt) override;
};

/// Plays a set of construct effects (repair animations); see ConstructFxSet.
class RepairConstructFx : public ScreenplayAction {
 public:
  std::string FxName;
  std::string FacilityOverwriteRef;
  /// Effects that are played instead of FxName. The key is the style of the facility FacilityOverwriteRef.
  Table<std::string, std::string> FxNameOverwriteDict;
  bool IsFastFinish = false;

 protected:
  void Enter() override;
};

/// Shows or hides the painted shadow of the model `ModelName`; see ModelShadowControl.
class ActorModelShadow : public ScreenplayAction {
 public:
  std::string ModelName;
  bool IsVisible = true;
  float FadeDuration = -1;

 protected:
  void Enter() override;
};
