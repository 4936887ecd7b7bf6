#pragma once
#include "config/RowSheet.h"

class RepairBaseInfoExData : public TamberUtils::CSVData {
 public:
  std::string RepairId;
  std::string RepairName;
  std::string IconPrefix;      // the icon's name is this prefix plus the style
  bool RepairPackage = false;  // true: the quest is finished when the player confirms a style
  bool RepairPackage3D = false;
  std::string DecId;     // always "REPAIR_STYLE"; the cell in the table is ignored
  std::string DecStyle;  // "0" (not repaired yet), "Norm", "1" to "3", or a special style
  std::string DecName;
  int DecCost = 0;        // price in gold
  std::string FromActId;  // live event that offers the style
  std::string FromActDesc;
  std::string PostScreenplay;
  std::optional<std::vector<float>> CameraFocusPos;
};

/// The styles of each repair, with one row for each style.
class RepairBaseInfoExSheet : public GroupedSheet<RepairBaseInfoExData, &RepairBaseInfoExData::RepairId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Repair/RepairBaseInfoEx";
  RepairBaseInfoExSheet() : GroupedSheet(CONFIG_PATH, 750) {}
  void Init() override;

  struct DecData {
    std::string DecId;
    std::string DecStyle;
    std::string DecName;
    int DecCost = 0;
    std::string FromActId;
    std::string PostScreenplay;
  };
  /// A repair with all its styles.
  struct RepairDataCentralized {
    std::string RepairId;
    std::string RepairName;
    std::string IconPrefix;
    bool RepairPackage = false;
    bool RepairPackage3D = false;
    std::vector<DecData> DecDataList;
  };

  RowGroup<RepairBaseInfoExData> GetRepairBaseInfoExDataList(const std::string& RepairId) const;
  RowGroup<RepairBaseInfoExData> GetDataListByActId(const std::string& fromActId) const;
  Shared<const RepairBaseInfoExData> GetDataByDecId(const std::string& decId) const;
  /// Returns `decStyle` if the repair offers it. Otherwise returns the result of DecStyleClamp1().
  std::string DecStyleClamp(const std::string& repairId, const std::string& decStyle,
                            const std::string& defaultSelect) const;
  /// Returns "Norm" or "1", the first one that the repair offers. If it offers neither, returns `defaultSelect`.
  std::string DecStyleClamp1(const std::string& repairId, const std::string& defaultSelect) const;
  /// Returns a new object for each call, or null if the sheet doesn't contain the repair.
  Shared<RepairDataCentralized> GetRepairData(const std::string& repairId) const;
  static Shared<RepairDataCentralized> GetRepairData(const RowGroup<RepairBaseInfoExData>& rows);

 private:
  template <class Found>
  Found FindBy(const Table<std::string, Found>& dictionary, const char* column, const std::string& key) const;

  Table<std::string, RowGroup<RepairBaseInfoExData>> dataDictByActId;
  Table<std::string, Shared<const RepairBaseInfoExData>> dataDictByDecId;
  bool _ready = false;
};
