/*
 * Indexes the style rows of repairs by live event and by a combined id of repair and style, in
 * addition to the base class's grouping by repair. Init() must run before the two extra lookups,
 * which otherwise log an error and return null. The style clamps and the combined repair objects
 * work on the repair's group and don't use these indexes.
 */
#include "config/sheets/home/RepairBaseInfoExSheet.h"

namespace {

// A null group counts as offering no style, so callers can pass a lookup result unchecked.
bool HasStyle(const RowGroup<RepairBaseInfoExData>& rows, std::string_view style) {
  return rows && std::ranges::any_of(*rows, [&](const auto& row) { return row->DecStyle == style; });
}

}  // namespace

void RepairBaseInfoExSheet::Init() {
  // Without this check, a second call would hand each row to Put() again.
  if (_ready) return;
  for (const auto& row : DataArray) {
    // DecId must be set before it serves as a key below. Repair "R1" with the style "Norm" gets
    // "R1_Norm".
    MutableRow(row).DecId = JoinKey(row->RepairId, row->DecStyle);
    // Rows without a live event share the group of the empty key.
    Put(row, dataDictByActId[row->FromActId]);
    Put(row, dataDictByDecId[row->DecId]);
  }
  _ready = true;
}

// Both dictionaries hold pointers, so one template serves them and a miss becomes null. `column`
// is only used in the log.
template <class Found>
Found RepairBaseInfoExSheet::FindBy(const Table<std::string, Found>& dictionary, const char* column,
                                    const std::string& key) const {
  if (const Found* found = dictionary.Find(key)) return *found;
  // A miss before Init() is logged as an error everywhere. After Init() a missing key is only
  // reported in the editor.
  if (!_ready)
    Log::Error("Dictionary [DataDictBy{}] Is NOT Initialized In Conf RepairBaseInfoExSheet", column);
  else if (Application::InEditor())
    Log::Warning("Can NOT Find Value By {} : {} In Conf RepairBaseInfoExSheet", column, key);
  return nullptr;
}

RowGroup<RepairBaseInfoExData> RepairBaseInfoExSheet::GetRepairBaseInfoExDataList(const std::string& RepairId) const {
  return Find(RepairId);
}

RowGroup<RepairBaseInfoExData> RepairBaseInfoExSheet::GetDataListByActId(const std::string& fromActId) const {
  return FindBy(dataDictByActId, "ActId", fromActId);
}

Shared<const RepairBaseInfoExData> RepairBaseInfoExSheet::GetDataByDecId(const std::string& decId) const {
  return FindBy(dataDictByDecId, "DecId", decId);
}

std::string RepairBaseInfoExSheet::DecStyleClamp(const std::string& repairId, const std::string& decStyle,
                                                 const std::string& defaultSelect) const {
  // If a repair has the styles "0" and "1", a request for "2" gives "1", and `defaultSelect` isn't
  // used.
  return HasStyle(GetRepairBaseInfoExDataList(repairId), decStyle) ? decStyle : DecStyleClamp1(repairId, defaultSelect);
}

std::string RepairBaseInfoExSheet::DecStyleClamp1(const std::string& repairId, const std::string& defaultSelect) const {
  RowGroup<RepairBaseInfoExData> rows = GetRepairBaseInfoExDataList(repairId);
  for (const char* style : {"Norm", "1"})
    if (HasStyle(rows, style)) return style;
  // The default isn't compared with the repair's styles, so the result can be a style that the
  // repair doesn't offer.
  return defaultSelect;
}

Shared<RepairBaseInfoExSheet::RepairDataCentralized> RepairBaseInfoExSheet::GetRepairData(
    const std::string& repairId) const {
  return repairId.empty() ? nullptr : GetRepairData(GetRepairBaseInfoExDataList(repairId));
}

Shared<RepairBaseInfoExSheet::RepairDataCentralized> RepairBaseInfoExSheet::GetRepairData(
    const RowGroup<RepairBaseInfoExData>& rows) {
  if (!rows || rows->empty()) return nullptr;
  // The data of the repair itself comes from the first row. Differing values in later rows are
  // ignored.
  const RepairBaseInfoExData& first = *rows->front();
  RepairDataCentralized repair{first.RepairId,      first.RepairName,      first.IconPrefix,
                               first.RepairPackage, first.RepairPackage3D, {}};
  for (const auto& row : *rows)
    repair.DecDataList.push_back(
        {row->DecId, row->DecStyle, row->DecName, row->DecCost, row->FromActId, row->PostScreenplay});
  return std::make_shared<RepairDataCentralized>(std::move(repair));
}
