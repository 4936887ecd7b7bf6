#include "engine/core/MemoryGuard.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Pages.h"

namespace engine {
namespace {

// Limits of the game's memory use, as fractions of the device's memory. Above Low, phones start to kill apps. After a
// warning, memory use must fall below WarningResetFactor times the limit before the warning can be repeated.
constexpr double Low = 0.5, Overflow = 0.7, WarningResetFactor = 0.9;
constexpr int Growth = 3;  // megabytes of growth after which TrimHeapSoon() is called

/// Returns true when `share` reaches the limit for the first time, or again after it was well below the limit.
bool HasJustReached(bool& warned, double share, double limit) {
  bool before = warned;
  warned = share >= (warned ? limit * WarningResetFactor : limit);
  return warned && !before;
}

}  // namespace

void MemoryGuard::CheckUsage(int usedMb, int deviceMb) {
  if (usedMb - Growth >= _settledMb) {
    _settledMb = usedMb;
    TrimHeapSoon();
  }
  _settledMb = std::min(_settledMb, usedMb);
  if (deviceMb <= 0) return;
  double share = static_cast<double>(usedMb) / deviceMb;
  if (HasJustReached(_isMemoryLow, share, Low)) Application::LowMemory.Raise();
  // The game listens for this log line and then shows fewer effects. So the line must be written even if the log is
  // off.
  if (HasJustReached(_overflow, share, Overflow)) Log::ErrorAlways("Overflow in memory allocator");
}

}  // namespace engine
