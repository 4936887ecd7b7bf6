#pragma once

// Classes of data assets that only designers use. The game doesn't read these assets.

class InteractionScreenplayPair {
 public:
  enum class TriggerState { All, New, Trash };

  std::string FacilityID;
  std::vector<std::string> ScreenplayList;
  std::vector<TriggerState> TriggerStateList;
  bool IsFoldOut = false;
};

class InteractionScreenplayList : public DataAsset {
 public:
  std::vector<InteractionScreenplayPair> InfoList;
};

class RepairFacilityPair {
 public:
  std::string RepairID;
  std::vector<std::string> FacilityIDList;
  bool IsFoldOut = false;
};

class RepairFacilityList : public DataAsset {
 public:
  std::vector<RepairFacilityPair> InfoList;
};
