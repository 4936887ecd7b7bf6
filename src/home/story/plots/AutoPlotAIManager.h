#pragma once
#include "framework/Singleton.h"

enum class EAutoPlotLine { Main };  // TODO: with a line for each person.

// TODO: lets the persons do something while the player does nothing.
class AutoPlotAIManager : public MarlowFramework::Singleton<AutoPlotAIManager> {
 public:
  struct PlotInfo {
    std::string name;
    EAutoPlotLine plotLine = EAutoPlotLine::Main;
    std::string regionGUID;
    uint32_t probability = 0;
    uint32_t playTimes = 0;
  };

  void AddPlotInfo(Shared<PlotInfo>) {}
  void RemovePlotInfoByName(const std::string&) {}
  void DoStart() {}
  void Reset() {}
  void ClearAllPlots() {}
  void DOPauseAutoPlot() {}
  void DOResumeAutoPlot() {}
};
