#pragma once
#include "framework/SimpleSingleton.h"

class GameTutorialEvent;
class TutorialItem;

/// Guides new players. Starts a tutorial when an event fulfils its conditions, and stores the finished tutorials in the
/// save. Only one main tutorial runs at a time, but any number of side tutorials. Lua must be loaded before the
/// instance is created.
class TutorialManager : public SimpleSingleton<TutorialManager> {
 public:
  void Init() override;
  void Destroy() override;
  /// Stops all tutorials, and loads the list of tutorials and the list of finished ones again. Does nothing if there is
  /// no instance.
  static void Reset();
  /// Returns true if a main tutorial is running. Doesn't create the instance.
  static bool IsTutorialRunning();

  /// Starts a tutorial as the main tutorial, even if it was finished before. If another main tutorial is running, it is
  /// stopped and can't start again until the next Reset().
  bool CheatStartTutorial(int tutorialId);
  static bool IsTutorialFinished(int tutorialId);
  void AddFinishTutorial(int tutorialId);

 private:
  // Shared pointers, because a script may call Reset() while an item is handling an event.
  using Items = std::vector<Shared<TutorialItem>>;

  void OnGameEvent(const GameTutorialEvent& e);
  void AdvanceOrStartMainTutorial(const GameTutorialEvent& e);
  /// Starts this tutorial as the main tutorial.
  void OnMainTutorialStart(Shared<TutorialItem> item);
  void OnMainTutorialFinish(Shared<TutorialItem> item);
  /// Starts this side tutorial.
  void OnSubTutorialStart(Shared<TutorialItem> item);
  /// Stores that this side tutorial is finished, and runs its last action.
  void OnSubTutorialFinish(Shared<TutorialItem> item);
  void Clear();

  Shared<TutorialItem> _runningMainTutorial;
  Items _runningSubTutorial;
  Items _pendingMainTutorials;
  Items _pendingSubTutorials;
  Items _allTutorials;
};
