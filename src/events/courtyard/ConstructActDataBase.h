#pragma once
#include "events/ActivityMiscData.h"

class BonusItemInfoData;

/// What a construction event saves of its own.
class ConstructActDataBase : public IActivityMiscData {
 public:
  int TokenCoin = 0;
  Shared<std::vector<Shared<BonusItemInfoData>>> RecycleData;  // what the server gave for the tokens that were left
  int RecycleShowData = 0;                                     // how many those were
  bool NeedShowSummaryPlot = false;                            // a level was won since the summary was last considered
  int RecycleRun = 0;  // the one that RecycleData is of, by the event's JoinTimes
};
