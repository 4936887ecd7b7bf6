#pragma once
#include "config/RowSheet.h"

class RepairGroupInfoData : public TamberUtils::CSVData {
 public:
  std::string GroupId;
  std::vector<std::string> RepairIds;
  std::string DecStyle;   // the special style
  std::string GroupName;  // a text id
  std::string GroupIcon;
  int DecCost = 0;                                   // of the whole group
  std::string PostScreenplay;                        // plays once it is bought
  std::optional<std::vector<float>> CameraFocusPos;  // x, y and perhaps the zoom
  std::string UseByActivityId;                       // the live event that offers it
};

/// Repairs whose special style is sold or granted as one.
class RepairGroupInfoSheet : public KeyedSheet<RepairGroupInfoData, &RepairGroupInfoData::GroupId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Repair/RepairGroupInfo";
  RepairGroupInfoSheet() : KeyedSheet(CONFIG_PATH, 32) {}
  void Init() override;

  Shared<const RepairGroupInfoData> GetRepairGroupInfoData(const std::string& GroupId) const;
  /// Each once. These and no others are special styles.
  const std::vector<std::string>& GetSpecialDecStyles() const;

 private:
  std::vector<std::string> SelectableSpecialDecStyles;
};
