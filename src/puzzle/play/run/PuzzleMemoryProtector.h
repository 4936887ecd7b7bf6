#pragma once
#include "framework/SimpleSingleton.h"

/// Watches the log for a message that memory has run out during a level. Some particle effects are left out from then
/// on.
class PuzzleMemoryProtector : public SimpleSingleton<PuzzleMemoryProtector> {
 public:
  static constexpr const char* LOG = "Overflow in memory allocator";

  void StartCheckLog();
  void StopCheckLog();
  void CheckLog(const std::string& condition, const std::string& stackTrace, LogKind type);
  void Reset();

  bool MemoryOverflow = false;
};
