#pragma once
#include "config/sheets/home/RepairBaseInfoExSheet.h"
#include "home/progress/RepairDataListAsDicHelper.h"

/// The records of all repairs: which styles the player owns, and which one is chosen. A record without any data (see
/// RepairData::IsNull()) is deleted instead of saved.
class FacilityRepairInfoHolder : public Tracked {
 public:
  using Styles = Shared<RepairBaseInfoExSheet::RepairDataCentralized>;
  static constexpr const char* PERSISTANT_FILE_NAME = "UserRepairData.bin";

  Ref<RepairData> GetRepairData(const std::string& repairId, bool createNewIfNotExist);
  bool HasRepairData(const std::string& repairId) const;
  void RemoveRepairData(const std::string& repairId);
  RepairDataListAsDicHelper& GetRepairDatas();
  /// Returns a text for logs. It can't be read back.
  std::string ToStringRepairDataList() const;

  bool IsDecOwned(const std::string& decId) const;
  /// Stores whether the player owns a style. Does nothing if the repair has no record. The caller must save.
  void SetDecOwned(const std::string& decId, bool owned);
  /// Returns true if the player owns this style for any repair.
  bool HasDecorateStyle(const std::string& style) const;

  // ---- Styles that the player can choose. Functions that return `Styles` return null if there are fewer than two
  // styles.
  /// Returns the styles that a quest offers: "1" to "3".
  Styles GetNormalSelectableDecStyles(const std::string& repairId) const;
  /// Returns all styles of the repair, also those that the player doesn't own.
  Styles GetAllSelectableDecStyles(const std::string& repairId) const;
  /// Returns the styles that the player can choose outside of quests: "1" to "3", "Norm" (which is always owned), and
  /// the special styles that the player owns.
  Styles GetSelectableDecStyles(const std::string& repairId) const;
  /// Returns the styles that a quest offers (`isInScreenplay`) or that the player can choose outside of quests, even if
  /// there are fewer than two.
  TamberUtils::Rows<RepairBaseInfoExData> GetStylesOnOffer(const std::string& repairId, bool isInScreenplay) const;

  // ---- Loading and saving.
  /// Loads all records. If there is a file from an older version of the game, moves its content to the preferences.
  void Load();
  /// Throws BinaryError if the file is damaged. The records that were read before the damage stay loaded.
  void ReadOlderFile(const Bytes& bytes);
  void LoadFromPlayerPrefs();
  void LoadFromServerData(const std::vector<Protocol::ProtoRepairData>& messages);
  void SaveAll(bool flush);
  void SaveRepairDataList(const std::vector<Ref<RepairData>>& records, bool flush);
  void SaveRepairData(Ref<RepairData> record, bool flush);
  void ClearAllInPrefs();

 private:
  void Keep(Shared<RepairData> record);
  void LoadStoredRecords(bool replacesLoaded);

  RepairDataListAsDicHelper _repairDataDict;
};
