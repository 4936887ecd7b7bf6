#pragma once

/// Records a level, or lets somebody else play it.
class IPuzzleDumpWorker : public Tracked {
 public:
  virtual void Start() = 0;
  /// Also for one that has never started.
  virtual void Destroy() = 0;
};
