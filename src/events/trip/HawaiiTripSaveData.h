#pragma once
#include "events/ActivityMiscData.h"

class HawaiiTripSaveData : public IActivityMiscData {
 public:
  int SCurStageIndex = 0;
  int SHealth = 0;
  std::vector<int> SBonusStatus;  // one entry for each basket; more than 0 if it was opened
  int FailedTime = 0;
};

/// Saved instead of HawaiiTripSaveData while the map still has to open a stage that the player has won.
class HawaiiTripWonData : public HawaiiTripSaveData {
 public:
  int SOpenStageIndex = 0;
};

/// Converts saved data to text and back, for debug tools.
class HawaiiTripSavedHelper {
 public:
  /// Returns the data as text. Stores nothing.
  static std::string SetData(const HawaiiTripSaveData& data);
  /// Returns null if the text is empty or can't be read.
  static Shared<HawaiiTripSaveData> GetData(const std::string& text);
};
