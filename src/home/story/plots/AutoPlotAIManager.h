#pragma once
#include "framework/Singleton.h"

// TODO: lets the persons do something while the player does nothing.
class AutoPlotAIManager : public MarlowFramework::Singleton<AutoPlotAIManager> {
 public:
  void DoStart() {}
  void Reset() {}
  void ClearAllPlots() {}
  void DOPauseAutoPlot() {}
  void DOResumeAutoPlot() {}
};
