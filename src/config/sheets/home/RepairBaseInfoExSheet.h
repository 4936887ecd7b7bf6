#pragma once
#include "config/RowSheet.h"

class RepairBaseInfoExData : public TamberUtils::CSVData {
 public:
  std::string RepairId;
  std::string RepairName;
  std::string IconPrefix;      // the style follows it
  bool RepairPackage = false;  // confirming it finishes the quest
  bool RepairPackage3D = false;
  std::string DecId;     // always repair_style, whatever the cell says
  std::string DecStyle;  // 0 for trash, Norm, 1 to 3, or a special style
  std::string DecName;
  int DecCost = 0;        // in gold
  std::string FromActId;  // the live event that it comes from
  std::string FromActDesc;
  std::string PostScreenplay;
  std::optional<std::vector<float>> CameraFocusPos;
};

/// The styles of each repair, a row a style.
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
  /// The style itself when the repair offers it, else what DecStyleClamp1 gives.
  std::string DecStyleClamp(const std::string& repairId, const std::string& decStyle,
                            const std::string& defaultSelect) const;
  /// "Norm" or "1", whichever the repair offers, else the default.
  std::string DecStyleClamp1(const std::string& repairId, const std::string& defaultSelect) const;
  /// A new record each time; none for a repair without rows.
  Shared<RepairDataCentralized> GetRepairData(const std::string& repairId) const;
  static Shared<RepairDataCentralized> GetRepairData(const RowGroup<RepairBaseInfoExData>& rows);

 private:
  template <class Found>
  Found FindBy(const Table<std::string, Found>& dictionary, const char* column, const std::string& key) const;

  Table<std::string, RowGroup<RepairBaseInfoExData>> dataDictByActId;
  Table<std::string, Shared<const RepairBaseInfoExData>> dataDictByDecId;
  bool _ready = false;
};
