#pragma once
#include "ui/tutorial/TutorialAction.h"
#include "ui/tutorial/TutorialCondition.h"

/// A record of the sheet "Tutorial".
struct TutorialConfigData {
  int ID = 0;
  std::string Desc;
  bool Enable = false;  // not read
  bool IsMainTutorial = false;
  std::vector<std::string> Conditions;
  std::vector<std::string> Actions;
};

/// One tutorial. A main one goes through its actions; a side one lasts while its conditions hold, between its first
/// action and its last.
class TutorialItem {
 public:
  /// An error when the record has no action, or names a class that the scripts lack.
  void Init(const TutorialConfigData& data);
  void Reset();
  void Start();
  void Exit();
  /// It goes no further, even if it stands inside an event.
  void Drop();
  bool CheckCondition(const GameTutorialEvent& e) const;
  /// Whether it has finished.
  bool OnGameEvent(const GameTutorialEvent& e);

  TutorialConfigData Data;

 private:
  std::vector<TutorialCondition> _conditions;
  std::vector<TutorialAction> _actions;
  int _actionIndex = 0;
  bool _isDropped = false;
};
