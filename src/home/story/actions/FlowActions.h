#pragma once
#include "home/story/actions/ScreenplayAction.h"

/// Lifting the block finishes the current quest, and so does the end of a screenplay that still blocks. Each screenplay
/// lifts its own block only, and leaves a quest alone that plays another.
class BlockUserOperation : public ScreenplayAction {
 public:
  bool IsBlock = false;

 protected:
  void Enter() override;
  void OnScreenplayEnd(bool isInterrupt) override;

 private:
  void Block();
  void Lift();
  /// False when it did not block.
  bool Leave();
  void OnAbandoned();

  int _screenplay = 0;  // the key of its controller, which tells also after the end
  std::string _name;
  static inline OrderedSet<int> _blockers;
};

class EndScreenplay : public ScreenplayAction {
 protected:
  void Enter() override;
};

/// To all screenplays.
class ActorFireFsmEvent : public ScreenplayAction {
 public:
  std::string STEvent;

 protected:
  void Enter() override;
};

class TesselBroadcastEvent : public TriggeredAction {
 public:
  std::string EventSend;
  bool IsEffectAll = false;  // else to this screenplay only

 protected:
  void DoAction() override;
};

/// Holds its state while PauseManager has the key.
class ScreenPlayPause : public ScreenplayAction {
 public:
  void CheckPauseState();

  std::string Key;
  bool Pause = false;

 protected:
  void Enter() override;
  void Step() override;
};

/// Stops its machine when all that the quest requires is finished.
class CheckPlayIntro : public ScreenplayAction {
 public:
  std::string IntroQuestName;

 protected:
  void Enter() override;
};

/// Starts another screenplay, when all these quests are finished.
class StartTransitionPlot : public ScreenplayAction {
 public:
  std::string startScreenPlayName;
  std::vector<std::string> finishQuestIdArray;

 protected:
  void Enter() override;
};

class ClearScreenplayInterrupt : public ScreenplayAction {
 protected:
  void Enter() override;
};

/// Shuts the curtain; the scene loads behind it.
class SwitchSceneAction : public ScreenplayAction {
 public:
  std::string SceneName;

 protected:
  void Enter() override;
};

/// A mark for authors; it does nothing.
class ScreenplayReport : public ScreenplayAction {
 public:
  std::string text;  // names one of the machine's texts

 protected:
  void Enter() override;
};

/// A mark for authors; it does nothing.
class ScreenplayReportX : public ScreenplayAction {
 public:
  std::string order;  // names one of the machine's numbers

 protected:
  void Enter() override;
};
