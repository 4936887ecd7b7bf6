#pragma once
#include "engine/script/ScriptTable.h"

class GameTutorialEvent;

/// Asks a script whether an event lets a tutorial run.
class TutorialCondition {
 public:
  /// An error when the scripts have no such class.
  static TutorialCondition Create(const std::string& config);
  bool CheckCondition(const GameTutorialEvent& e) const;

 private:
  ScriptTable _luaCondition;
};
