#pragma once

namespace engine {
class BinaryReader;
}
namespace Protocol {
class ProtoRepairData;
}

/// The styles that the player owns and has chosen for one repair. Older versions know only an index and three flags, so
/// these are kept in step.
class RepairData : public Tracked {
 public:
  // ---- Styles.
  static constexpr const char* DefaultDecStyle = "<null>";  // nothing is chosen yet
  static constexpr const char* LastSelectDefault = DefaultDecStyle;
  static constexpr const char* TrashDecStyle = "0";
  static constexpr const char* FixedNormalDecStyle = "Norm";  // always owned
  static constexpr const char* DefaultSelectableDecStyle = "1";
  static inline const std::vector<std::string> SelectableNormalDecStyles{"1", "2", "3"};
  static constexpr int OldSelectCount = 3;
  static constexpr int OldLastIndexDefault = -1;
  static constexpr int MinSelectableCount = 2;

  PROPERTY static std::vector<std::string> SelectableSpecialDecStyles();
  static bool IsDefaultDecStyle(const std::string& style);
  static bool IsFixedNormalDecStyle(const std::string& style);
  static bool IsTrashDecStyle(const std::string& style);
  static bool IsSelectableNormalDecStyle(const std::string& style);
  static bool IsSpecialDecStyle(const std::string& style);
  /// Selectable or special.
  static bool IsNewDecStyle(const std::string& style);
  static bool IsNewOrNormDecStyle(const std::string& style);
  /// A choice that only another version of the game offers. It is not shown, but stays the player's.
  static bool IsOfAnotherVersion(const std::string& style);
  /// Takes what follows the last "_"; true when that is a style.
  static bool SearchDecStyle(const std::string& drawObjName, std::string& style);
  static std::string OldIndex2NewStyle(int index);
  static int NewStyle2OldIndex(const std::string& style);

  // ---- The record.
  /// None for a repair that the sheet does not know.
  static Shared<RepairData> CreateRepairData(const std::string& repairId);
  /// Also for one that only a newer version of the game has.
  static Shared<RepairData> CreateForAnyVersion(const std::string& repairId);
  PROPERTY const std::string& LastSelect() const { return _lastSelect; }
  void SetLastSelect(const std::string& style);
  bool IsLastSelectDefault() const;
  /// What he sees: his choice, or while this version lacks that, the one before it. The default when there is none.
  PROPERTY std::string ShownSelect() const;
  /// It holds nothing worth keeping.
  bool IsNull() const;

  bool IsPaid(const std::string& style) const;
  bool IsPaid(int oldIndex) const;
  // A style that the repair does not offer changes nothing; an index only sets its flag.
  void SetAsPaid(const std::string& style);
  void SetAsPaid(int oldIndex);
  void SetAsUnpaid(const std::string& style);
  void SetAsUnpaid(int oldIndex);
  void AddDecStyleUnique(const std::string& style);
  void AddRangeDecStyleUnique(const std::vector<std::string>& styles);
  void RemoveDecStyle(const std::string& style);
  void RemoveRangeDecStyle(const std::vector<std::string>& styles);

  // ---- Its other forms.
  Protocol::ProtoRepairData GenerateRepairData() const;
  void TakeFrom(const Protocol::ProtoRepairData& message);
  /// Its body in the older file.
  void ReadData(BinaryReader& reader);
  std::string ToString() const;

  /// Whose entries these are: the device's, whoever plays.
  PROPERTY std::string Tag() const { return ""; }
  // ---- The device's store. A null record is saved by deleting its entries; Init reads one, Clear deletes it.
  void Save() const;
  void InitFromUserData();
  void Clear() const;
  void SaveLastSelect() const;
  void InitLastSelect();
  void ClearLastSelect() const;
  void SaveDecStyles() const;
  void InitDecStyles();
  void ClearDecStyles() const;
  void SaveLastIndex() const;
  void InitLastIndex();
  void ClearLastIndex() const;
  void SaveBuyFlag() const;
  void InitBuyFlag();
  void ClearBuyFlag() const;

  std::string RepairID;
  std::vector<std::string> DecStyles;  // owned, in the order of getting them
  int LastIndex = OldLastIndexDefault;
  std::vector<bool> BuyFlag;

 private:
  bool Offers(const std::string& style) const;
  void SetFlag(int oldIndex, bool isPaid);
  void SelectByIndex();
  void OwnByFlags();
  std::string EntryName(const char* field) const;

  std::string _lastSelect;
};
