#pragma once
#include "engine/script/ScriptTable.h"

class GameTutorialEvent;

/// A condition of a tutorial. A Lua class decides whether an event fulfils it.
class TutorialCondition {
 public:
  /// Throws if there is no Lua class for the condition.
  static TutorialCondition Create(const std::string& config);
  bool CheckCondition(const GameTutorialEvent& e) const;

 private:
  ScriptTable _luaCondition;
};
