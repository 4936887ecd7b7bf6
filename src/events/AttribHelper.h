#pragma once
#include "framework/events/AttribEvent.h"

/// How a goal compares a value with its target. Acc: the goal adds up all changes of the value, instead of reading the
/// current one.
enum class AttribOp { Unknown, Gt, Ge, Lt, Le, Acc, Eq };

/// Reads and compares the values that goals and conditions use.
class AttribHelper {
 public:
  /// Returns the current value. Returns 0 for attributes that have no current value, but only send events about
  /// changes.
  static int64_t GetAttrib(AttribType type);
  static bool Test(int64_t src, int64_t target, AttribOp op);
  /// Returns true if a goal counts changes, and doesn't compare the player's current value.
  static bool IsAccCategory(AttribOp op);
};
