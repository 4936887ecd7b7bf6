#pragma once
#include "home/story/actions/ScreenplayAction.h"

class FxObject;

/// Shows an effect after the delay, also when its state has been left. It goes with the screenplay or the HideEvent.
class EffectFxAction : public TriggeredAction {
 public:
  std::string FxName;
  std::string TargetPosStr;
  float Delay = 0;
  bool IsFastFinish = false;  // after the delay
  std::string HideEvent;

 protected:
  void DoAction() override;
  void OnScreenplayEnd(bool isInterrupt) override;
  virtual const char* TimerPrefix() const = 0;
  virtual Ref<FxObject> Spawn() = 0;

 private:
  struct Shown {
    /// The pool may have given it to somebody else.
    bool IsStillOurs() const;

    Ref<FxObject> fx;
    int spawn = 0;
  };
  void Show(Callback<void()> finish);
  void Remove();

  std::vector<Shown> _shown;
};

class EffectFx : public EffectFxAction {
 public:
  bool IsUI = false;
  float zOffset = 0;
  std::string PersonId;  // at him, in place of the target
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

/// All effects that follow the person.
class EffectFxRemove : public TriggeredAction {
 public:
  std::string PersonId;
  float Delay = 0;

 protected:
  void DoAction() override;
};

/// "Later…": a circle closes on a person, a target or the middle of the screen, and opens again without IsShow.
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

/// Covers or uncovers the whole screen. A cover goes with the screenplay.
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
  std::string FacilityGUID;  // from where it is heard

 protected:
  void Enter() override;
};
