#pragma once
#include "framework/SimpleSingleton.h"

/// Empties the caches when memory runs low, and knows whether the home may wait in memory during a level.
class MemoryManager : public SimpleSingleton<MemoryManager> {
 public:
  void Init() override;
  void OnLowMemory();
  bool IsMemoryEnoughForRegion() const;

 private:
  static inline float _interval = 30;  // seconds between two purges, at least
  std::optional<double> _lastTime;
};
