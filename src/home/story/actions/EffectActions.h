#pragma once
#include "home/story/actions/ScreenplayAction.h"

class FxObject;

/// Shows an effect after the delay, even if the state machine has left the action's state by then. The effect is
/// removed at the event HideEvent, or when the screenplay ends.
class EffectFxAction : public TriggeredAction {
 public:
  std::string FxName;
  std::string TargetPosStr;
  float Delay = 0;
  bool IsFastFinish = false;  // true: the action finishes when the effect starts, after the delay
  std::string HideEvent;

 protected:
  void DoAction() override;
  void OnScreenplayEnd(bool isInterrupt) override;
  virtual const char* TimerPrefix() const = 0;
  virtual Ref<FxObject> Spawn() = 0;

 private:
  struct Shown {
    /// Returns false if the pool has reused the effect's object for something else.
    bool IsStillOurs() const;

    Ref<FxObject> fx;
    int spawn = 0;
  };
  void Show(Callback<void()> finish);
  void Remove();

  std::vector<Shown> _shownEffects;
};

class EffectFx : public EffectFxAction {
 public:
  bool IsUI = false;
  float zOffset = 0;
  std::string PersonId;  // shows the effect at this person instead of the target
  bool IsFollowPerson = false;

 protected:
  const char* TimerPrefix() const override { return "EffectFx_"; }
  Ref<FxObject> Spawn() override;
};

class EffectFxBeforeFacility : public EffectFxAction {
 public:
  std::string FacilityGUID;
  float Scale = 1;

 protected:
  const char* TimerPrefix() const override { return "EffectFxBeforeFacility_"; }
  Ref<FxObject> Spawn() override;
};

/// Removes all effects that follow the person.
class EffectFxRemove : public TriggeredAction {
 public:
  std::string PersonId;
  float Delay = 0;

 protected:
  void DoAction() override;
};

/// A transition with a text such as "Later…". With IsShow, a circle closes around a person, a target or the middle of
/// the screen. Without IsShow, the circle opens again.
class EffectLater : public TriggeredAction {
 public:
  bool IsShow = false;
  std::string FocusPersonName;
  std::string FocusTargetPosStr;
  std::string TextContent;
  bool IsFastFinish = false;

 protected:
  void DoAction() override;
  void OnScreenplayEnd(bool isInterrupt) override;
};

/// Fades the screen to a colour, or back to the scene. If the screen is still covered when the screenplay ends, it
/// fades back.
class EffectFade : public ScreenplayAction {
 public:
  bool IsShow = false;
  Colour FadeColor{0, 0, 0, 0};
  float Duration = 0;
  std::string TextContent;
  bool IsFastFinish = false;

 protected:
  void Enter() override;
  void OnScreenplayEnd(bool isInterrupt) override;
};

class GameSound : public ScreenplayAction {
 public:
  std::string EventName;
  float Delay = 0;
  std::string FacilityGUID;  // the sound comes from this facility; empty: no position

 protected:
  void Enter() override;
};
