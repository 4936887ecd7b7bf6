#pragma once
#include "config/RowSheet.h"

class RepairGroupInfoData : public TamberUtils::CSVData {
 public:
  std::string GroupId;
  std::vector<std::string> RepairIds;
  std::string DecStyle;   // the style that the player gets for all repairs in this group
  std::string GroupName;  // a text id
  std::string GroupIcon;
  int DecCost = 0;                                   // price of the whole group
  std::string PostScreenplay;                        // played after the purchase
  std::optional<std::vector<float>> CameraFocusPos;  // x, y and optionally the zoom
  std::string UseByActivityId;                       // live event that offers the group
};

/// Groups of repairs whose special style is sold or granted together.
class RepairGroupInfoSheet : public KeyedSheet<RepairGroupInfoData, &RepairGroupInfoData::GroupId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Repair/RepairGroupInfo";
  RepairGroupInfoSheet() : KeyedSheet(CONFIG_PATH, 32) {}
  void Init() override;

  Shared<const RepairGroupInfoData> GetRepairGroupInfoData(const std::string& GroupId) const;
  /// Returns the special styles of all groups, each once. All other styles are ordinary ones.
  const std::vector<std::string>& GetSpecialDecStyles() const;

 private:
  std::vector<std::string> SelectableSpecialDecStyles;
};
