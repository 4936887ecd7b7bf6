#pragma once
#include "framework/SimpleSingleton.h"

class GameTutorialEvent;
class TutorialItem;

/// Guides a new player: starts the tutorials of the sheet when their conditions accept an event, and notes the finished
/// ones in the player's record. One main tutorial runs at a time, and any number of side tutorials. Making it needs the
/// scripts.
class TutorialManager : public SimpleSingleton<TutorialManager> {
 public:
  void Init() override;
  void Destroy() override;
  /// Drops what runs, and reads the sheet and the player's record again. Never makes the manager.
  static void Reset();
  /// Of main tutorials only. Never makes the manager.
  static bool IsTutorialRunning();

  /// Runs it as the main tutorial, even a finished one. The one that ran is dropped until the next Reset.
  bool CheatStartTutorial(int tutorialId);
  static bool IsTutorialFinished(int tutorialId);
  void AddFinishTutorial(int tutorialId);

 private:
  // Shared, for a script may call Reset while an item stands inside an event.
  using Items = std::vector<Shared<TutorialItem>>;

  void OnGameEvent(const GameTutorialEvent& e);
  void DriveMainTutorial(const GameTutorialEvent& e);
  void OnMainTutorialStart(Shared<TutorialItem> item);
  void OnMainTutorialFinish(Shared<TutorialItem> item);
  void OnSubTutorialStart(Shared<TutorialItem> item);
  void OnSubTutorialFinish(Shared<TutorialItem> item);
  void Clear();

  Shared<TutorialItem> _runningMainTutorial;
  Items _runningSubTutorial;
  Items _pendingMainTutorials;
  Items _pendingSubTutorials;
  Items _allTutorials;
};
