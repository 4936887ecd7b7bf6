#pragma once
#include "home/scene/facilities/FacilityBase.h"
#include "home/story/actions/ScreenplayAction.h"

class FacilityPlayAnimation : public TriggeredAction {
 public:
  std::string FacilityGUID;
  std::string AnimationName;
  std::string SkinName = "default";
  FacilityBase::ELoopOption LoopOption = FacilityBase::ELoopOption::None;
  float Delay = 0;  // with one it does not wait for the animation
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

/// Lets the player choose the style of the first facility; the others change along. A confirmation sends the event
/// "RepairSelect_" with the style, and a cancel ends the screenplay through its first listed actor.
class RepairSelect : public ScreenplayAction {
 public:
  std::vector<std::string> TargetFacilityArray;
  bool IsExecuteQuestLua = true;

 protected:
  void Enter() override;
  void OnScreenplayEnd(bool isInterrupt) override;
};

/// Plays a set of construct effects.
class RepairConstructFx : public ScreenplayAction {
 public:
  std::string FxName;
  std::string FacilityOverwriteRef;
  Table<std::string, std::string> FxNameOverwriteDict;  // other sets, by the style of that facility
  bool IsFastFinish = false;

 protected:
  void Enter() override;
};

class ActorModelShadow : public ScreenplayAction {
 public:
  std::string ModelName;
  bool IsVisible = true;
  float FadeDuration = -1;

 protected:
  void Enter() override;
};
