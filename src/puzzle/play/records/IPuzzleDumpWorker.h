#pragma once

/// Records a level, or lets an agent (a program) play it.
class IPuzzleDumpWorker : public Tracked {
 public:
  virtual void Start() = 0;
  /// Can be called even if Start() was never called.
  virtual void Destroy() = 0;
};
