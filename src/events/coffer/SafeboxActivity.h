#pragma once

/// The box that fills with the gold of won levels.
class SafeboxActivity : public Tracked {
 public:
  // TODO: the running event
  PROPERTY bool SafeboxOpen() const { return false; }
  PROPERTY bool IsFull() const { return false; }
  int GetLevelPassAddCoinValueForSensorsAnalysis() const { return 0; }
};
