#pragma once
#include "framework/SimpleSingleton.h"

/// Clears caches when the device runs low on memory. Also decides whether the home can stay loaded during a level.
class MemoryManager : public SimpleSingleton<MemoryManager> {
 public:
  /// Starts to listen for low-memory warnings of the system.
  void Init() override;
  void OnLowMemory();
  /// Depends on the device's quality level, not on the free memory.
  bool IsMemoryEnoughForRegion() const;

 private:
  static inline float _interval = 30;  // minimum seconds between two clearings of the caches
  std::optional<double> _lastTime;
};
