#pragma once
#include "home/story/actions/ScreenplayAction.h"

/// Blocks or unblocks the player's input. If several screenplays block it, it stays blocked until all of them have
/// unblocked it or ended. Unblocking also finishes the current quest, unless that quest has another screenplay.
class BlockUserOperation : public ScreenplayAction {
 public:
  bool IsBlock = false;

 protected:
  void Enter() override;
  void OnScreenplayEnd(bool isInterrupt) override;

 private:
  void Block();
  void UnblockAndFinishQuest();
  /// Removes this screenplay's block. Returns false if there was none.
  bool RemoveBlock();
  void OnAbandoned();

  int _screenplayId = 0;  // id of the ActorController; a Ref would be null after the screenplay's end
  std::string _screenplayName;
  static inline OrderedSet<int> _blockers;
};

class EndScreenplay : public ScreenplayAction {
 protected:
  void Enter() override;
};

/// Sends an event to all screenplays.
class ActorFireFsmEvent : public ScreenplayAction {
 public:
  std::string STEvent;

 protected:
  void Enter() override;
};

class TesselBroadcastEvent : public TriggeredAction {
 public:
  std::string EventSend;
  bool IsEffectAll = false;  // true: send to all screenplays; false: only to this one

 protected:
  void DoAction() override;
};

/// A pause point in a screenplay. The screenplay waits here as long as PauseManager has paused the name in `Key`.
class ScreenPlayPause : public ScreenplayAction {
 public:
  /// Only updates `Pause`. Step() lets the screenplay continue.
  void CheckPauseState();

  std::string Key;
  bool Pause = false;

 protected:
  void Enter() override;
  void Step() override;
};

/// Stops this state machine if all quests that IntroQuestName requires are finished.
class CheckPlayIntro : public ScreenplayAction {
 public:
  std::string IntroQuestName;

 protected:
  void Enter() override;
};

/// Starts another screenplay if all quests in the list are finished.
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

/// Closes the curtain that hides the change of scenes, and loads another scene behind it.
class SwitchSceneAction : public ScreenplayAction {
 public:
  std::string SceneName;

 protected:
  void Enter() override;
};

/// Does nothing. A marker for authors of screenplays.
class ScreenplayReport : public ScreenplayAction {
 public:
  std::string text;  // a key of ActionMachine::Texts

 protected:
  void Enter() override;
};

/// Does nothing. A marker for authors of screenplays.
class ScreenplayReportX : public ScreenplayAction {
 public:
  std::string order;  // a key of ActionMachine::Numbers

 protected:
  void Enter() override;
};
