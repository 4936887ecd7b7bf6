#pragma once
#include "framework/SimpleSingleton.h"

/// Notices when memory runs out during a level, so that effects can hold back.
class PuzzleMemoryProtector : public SimpleSingleton<PuzzleMemoryProtector> {
 public:
  static constexpr const char* LOG = "Overflow in memory allocator";

  void StartCheckLog();
  void StopCheckLog();
  void CheckLog(const std::string& condition, const std::string& stackTrace, LogKind type);
  void Reset();

  bool MemoryOverflow = false;
};
