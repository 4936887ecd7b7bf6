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

/// The screenplay's end gives back the bars that it has locked.
class ActionLockUIAppearance : public ScreenplayAction {
 public:
  bool isLockUIAppearance = false;
  bool isMoveLock = true;

 protected:
  void Enter() override;
  void OnScreenplayEnd(bool isInterrupt) override;

 private:
  static inline int _locker = 0;  // the key of the action that has locked them last; 0: they were given back
};

class ActionShowQuestPanel : public ScreenplayAction {
 public:
  bool ShowClickTip = false;

 protected:
  void Enter() override;
};

/// It also hears its trigger with "_skip" behind it. Nothing shows while a comic is being skipped.
class NewQuestNotification : public TriggeredAction {
 public:
  std::string QuestID;
  int index = 0;
  bool isLeft = false;

 protected:
  void Enter() override;
  void DoAction() override;
};

/// On either of two events, and not on "_skip".
class NewQuestNotificationMultiTrigger : public NewQuestNotification {
 public:
  std::string OrEventTrigger;

 protected:
  void Enter() override;
};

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

class CloseUIAnimation : public ScreenplayAction {
 protected:
  void Enter() override;
};
