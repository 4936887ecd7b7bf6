#pragma once
#include "home/story/actions/ScreenplayAction.h"

class GameTutorialEvent;

/// Starts a tutorial and waits for its end.
class ActionEnterTutorial : public ScreenplayAction {
 public:
  int TutorialId = 0;

 protected:
  void Enter() override;
  void Exit() override;

 private:
  void OnTutorialEvent(const GameTutorialEvent& e);
};

class NotifyTutorialContinue : public ScreenplayAction {
 protected:
  void Enter() override;
};

/// Hides the bars of the user interface, or shows them again. Hidden bars are shown again when the screenplay ends.
class ActionLockUIAppearance : public ScreenplayAction {
 public:
  bool isLockUIAppearance = false;
  bool isMoveLock = true;

 protected:
  void Enter() override;
  void OnScreenplayEnd(bool isInterrupt) override;

 private:
  static inline int _lockingActionId = 0;  // id of the action that has hidden the bars; 0: not hidden
};

class ActionShowQuestPanel : public ScreenplayAction {
 public:
  bool ShowClickTip = false;

 protected:
  void Enter() override;
};

/// Shows the notification about a new quest at the event `EventTrigger`, or at the event with this name and the suffix
/// "_skip". Shows nothing while the player skips a comic.
class NewQuestNotification : public TriggeredAction {
 public:
  std::string QuestID;
  int index = 0;
  bool isLeft = false;

 protected:
  void Enter() override;
  void DoAction() override;
};

/// Shows the notification about a new quest at either of two events. Doesn't react to "_skip" events.
class NewQuestNotificationMultiTrigger : public NewQuestNotification {
 public:
  std::string OrEventTrigger;

 protected:
  void Enter() override;
};

/// Opens the panel that plays a skeletal animation over the home scene; see UINewUIAnimationPanel.
class ShowUIAnimation : public ScreenplayAction {
 public:
  std::string AnimTransName;
  std::string AnimSkinName;
  std::string AnimPlayName;
  std::string AnimEffectName;
  float AnimDurationTime = 0;
  bool IsFastFinish = false;

 protected:
  void Enter() override;
};

/// Closes the panel that ShowUIAnimation has opened.
class CloseUIAnimation : public ScreenplayAction {
 protected:
  void Enter() override;
};
