#pragma once
#include "events/ActivityMiscData.h"

class BonusItemInfoData;

/// Saved data of an event that sells decorations for tokens.
class ConstructActDataBase : public IActivityMiscData {
 public:
  int TokenCoin = 0;
  Shared<std::vector<Shared<BonusItemInfoData>>> RecycleData;  // items that the server gives for unused tokens
  int RecycleShowData = 0;                                     // number of tokens that were exchanged for RecycleData
  bool NeedShowSummaryPlot = false;                            // a level was won, so show the summary after the event
  int RecycleRun = 0;                                          // the event's JoinTimes when the tokens were exchanged
};
