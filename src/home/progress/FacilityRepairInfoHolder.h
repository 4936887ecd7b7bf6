#pragma once
#include "config/sheets/home/RepairBaseInfoExSheet.h"
#include "home/progress/RepairDataListAsDicHelper.h"

/// The decoration records of all repairs. A record that is null goes when it is saved.
class FacilityRepairInfoHolder : public Tracked {
 public:
  using Styles = Shared<RepairBaseInfoExSheet::RepairDataCentralized>;
  static constexpr const char* PERSISTANT_FILE_NAME = "UserRepairData.bin";

  Ref<RepairData> GetRepairData(const std::string& repairId, bool createNewIfNotExist);
  bool HasRepairData(const std::string& repairId) const;
  void RemoveRepairData(const std::string& repairId);
  RepairDataListAsDicHelper& GetRepairDatas();
  std::string ToStringRepairDataList() const;

  bool IsDecOwned(const std::string& decId) const;
  /// Only where the repair has a record. Saves nothing.
  void SetDecOwned(const std::string& decId, bool owned);
  bool HasDecorateStyle(const std::string& style) const;

  // ---- What a choice offers; none when that is fewer than two.
  /// 1 to 3, as in a quest.
  Styles GetNormalSelectableDecStyles(const std::string& repairId) const;
  Styles GetAllSelectableDecStyles(const std::string& repairId) const;
  /// Those, "Norm", and the special styles that the player owns.
  Styles GetSelectableDecStyles(const std::string& repairId) const;
  /// The rows of one of these two choices, however few.
  TamberUtils::Rows<RepairBaseInfoExData> GetStylesOnOffer(const std::string& repairId, bool isInScreenplay) const;

  // ---- Loading and saving.
  /// Takes over the file of older versions, if there is one.
  void Load();
  /// Throws at damage; what was read until then stays.
  void ReadOlderFile(const Bytes& bytes);
  void LoadFromPlayerPrefs();
  void LoadFromServerData(const std::vector<Protocol::ProtoRepairData>& messages);
  void SaveAll(bool flush);
  void SaveRepairDataList(const std::vector<Ref<RepairData>>& records, bool flush);
  void SaveRepairData(Ref<RepairData> record, bool flush);
  void ClearAllInPrefs();

 private:
  void Keep(Shared<RepairData> record);
  void ReadStored(bool replacesHeld);

  RepairDataListAsDicHelper _repairDataDict;
};
