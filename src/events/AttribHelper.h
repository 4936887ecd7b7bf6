#pragma once
#include "framework/events/AttribEvent.h"

/// Acc: a goal that adds up the changes it hears of, in place of reading the present value.
enum class AttribOp { Unknown, Gt, Ge, Lt, Le, Acc, Eq };

/// Reads and compares what goals and conditions ask of the player.
class AttribHelper {
 public:
  /// 0 for what is known only through its events.
  static int64_t GetAttrib(AttribType type);
  static bool Test(int64_t src, int64_t target, AttribOp op);
  static bool IsAccCategory(AttribOp op);
};
