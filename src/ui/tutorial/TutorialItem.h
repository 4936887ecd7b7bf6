#pragma once
#include "ui/tutorial/TutorialAction.h"
#include "ui/tutorial/TutorialCondition.h"

/// The data of one tutorial, from the config table "Tutorial".
struct TutorialConfigData {
  int ID = 0;
  std::string Desc;
  bool Enable = false;  // not used
  bool IsMainTutorial = false;
  std::vector<std::string> Conditions;
  std::vector<std::string> Actions;
};

/// A tutorial. A main tutorial runs its actions one after another. A side tutorial runs its first action, stays active
/// as long as its conditions are fulfilled, and then runs its last action.
class TutorialItem {
 public:
  /// Throws if the tutorial has no action, or if there is no Lua class for one of its conditions or actions.
  void Init(const TutorialConfigData& data);
  void Reset();
  void Start();
  /// Runs the last action of a side tutorial.
  void Exit();
  /// Stops the tutorial, even if it is handling an event at the moment.
  void Cancel();
  bool CheckCondition(const GameTutorialEvent& e) const;
  /// Returns true if the tutorial is finished.
  bool OnGameEvent(const GameTutorialEvent& e);

  TutorialConfigData Data;

 private:
  std::vector<TutorialCondition> _conditions;
  std::vector<TutorialAction> _actions;
  int _actionIndex = 0;
  bool _isCancelled = false;
};
