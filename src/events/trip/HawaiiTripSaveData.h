#pragma once
#include "events/ActivityMiscData.h"

class HawaiiTripSaveData : public IActivityMiscData {
 public:
  int SCurStageIndex = 0;
  int SHealth = 0;
  std::vector<int> SBonusStatus;  // above 0: the basket was opened
  int FailedTime = 0;
};

/// The same, while a won stage waits for the map to open it. The record has this member at no other time.
class HawaiiTripWonData : public HawaiiTripSaveData {
 public:
  int SOpenStageIndex = 0;
};

/// A record and its text, for debug tools.
class HawaiiTripSavedHelper {
 public:
  static std::string SetData(const HawaiiTripSaveData& data);
  /// None for an empty text, and for one that cannot be read.
  static Shared<HawaiiTripSaveData> GetData(const std::string& text);
};
