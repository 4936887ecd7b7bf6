#include "engine/core/MemoryGuard.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Pages.h"

namespace engine {
namespace {

// Shares of the device's memory. Phones begin to end programs above the first one.
constexpr double Low = 0.5, Overflow = 0.7, RoomAgain = 0.9;
constexpr int Growth = 3;  // megabytes

/// True when the share is reached anew.
bool Reaches(bool& warned, double share, double limit) {
  bool before = warned;
  warned = share >= (warned ? limit * RoomAgain : limit);
  return warned && !before;
}

}  // namespace

void MemoryGuard::Look(int usedMb, int deviceMb) {
  if (usedMb - Growth >= _settledMb) {
    _settledMb = usedMb;
    TrimHeapSoon();
  }
  _settledMb = std::min(_settledMb, usedMb);
  if (deviceMb <= 0) return;
  double share = static_cast<double>(usedMb) / deviceMb;
  if (Reaches(_low, share, Low)) Application::LowMemory.Raise();
  // The game listens for this text and drops effects, also while the log is off.
  if (Reaches(_overflow, share, Overflow)) Log::Insist("Overflow in memory allocator");
}

}  // namespace engine
