#pragma once

namespace engine {
class BinaryReader;
}
namespace Protocol {
class ProtoRepairData;
}

/// The styles that the player owns and has chosen for one repair. Older versions of the game only know LastIndex and
/// BuyFlag, so these are always updated, too.
class RepairData : public Tracked {
 public:
  // ---- Styles.
  static constexpr const char* DefaultDecStyle = "<null>";  // no style is chosen yet
  static constexpr const char* LastSelectDefault = DefaultDecStyle;
  static constexpr const char* TrashDecStyle = "0";
  static constexpr const char* FixedNormalDecStyle = "Norm";  // the player always owns this style
  static constexpr const char* DefaultSelectableDecStyle = "1";
  static inline const std::vector<std::string> SelectableNormalDecStyles{"1", "2", "3"};
  static constexpr int OldSelectCount = 3;
  static constexpr int OldLastIndexDefault = -1;
  static constexpr int MinSelectableCount = 2;

  PROPERTY static std::vector<std::string> SelectableSpecialDecStyles();
  /// Returns true for DefaultDecStyle, which means that no style is chosen yet.
  static bool IsDefaultDecStyle(const std::string& style);
  static bool IsFixedNormalDecStyle(const std::string& style);
  static bool IsTrashDecStyle(const std::string& style);
  static bool IsSelectableNormalDecStyle(const std::string& style);
  static bool IsSpecialDecStyle(const std::string& style);
  /// Returns true for the styles "1" to "3" and for special styles.
  static bool IsNewDecStyle(const std::string& style);
  /// Returns true for "Norm", the styles "1" to "3" and special styles.
  static bool IsNewOrNormDecStyle(const std::string& style);
  /// Returns true for a style that only another version of the game has. It isn't shown, but the player keeps it.
  static bool IsFromAnotherGameVersion(const std::string& style);
  /// Sets `style` to the part of the name after the last "_". Returns true if that is a style.
  static bool SearchDecStyle(const std::string& drawObjName, std::string& style);
  static std::string OldIndex2NewStyle(int index);
  static int NewStyle2OldIndex(const std::string& style);

  // ---- The record.
  /// Returns null if this version of the game doesn't have the repair.
  static Shared<RepairData> CreateRepairData(const std::string& repairId);
  /// Creates a record even if this version of the game doesn't have the repair. A newer version may have it.
  static Shared<RepairData> CreateEvenIfUnknown(const std::string& repairId);
  PROPERTY const std::string& LastSelect() const { return _lastSelect; }
  void SetLastSelect(const std::string& style);
  /// Returns true if no style is chosen yet.
  bool IsLastSelectDefault() const;
  /// Returns the style to show: the chosen one, or an earlier choice if this version of the game doesn't have the
  /// chosen one. Returns DefaultDecStyle if there is neither.
  PROPERTY std::string StyleToShow() const;
  /// Returns true if the record contains nothing that must be saved.
  bool IsNull() const;

  bool IsPaid(const std::string& style) const;
  bool IsPaid(int oldIndex) const;
  // The overloads with a style do nothing if the repair doesn't offer that style. The overloads with an index only
  // change BuyFlag, which older versions of the game read.
  void SetAsPaid(const std::string& style);
  void SetAsPaid(int oldIndex);
  void SetAsUnpaid(const std::string& style);
  void SetAsUnpaid(int oldIndex);
  void AddDecStyleUnique(const std::string& style);
  void AddRangeDecStyleUnique(const std::vector<std::string>& styles);
  void RemoveDecStyle(const std::string& style);
  void RemoveRangeDecStyle(const std::vector<std::string>& styles);

  // ---- Conversion to and from other formats.
  Protocol::ProtoRepairData GenerateRepairData() const;
  void LoadFromMessage(const Protocol::ProtoRepairData& message);
  /// Reads the record from the file of an older version of the game. The caller reads the repair id, which comes first.
  void ReadData(BinaryReader& reader);
  std::string ToString() const;

  /// The player id in the keys of the stored fields. Always empty, because these fields are stored for the device, not
  /// for a player.
  PROPERTY std::string Tag() const { return ""; }
  // ---- Stored fields: SaveX() writes one to the preferences, InitX() reads it, ClearX() deletes it. If IsNull() is
  // true, SaveX() deletes the entry instead.
  void Save() const;
  void InitFromUserData();
  /// Deletes the stored fields. The members of this object keep their values.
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
  std::vector<std::string> DecStyles;  // owned styles, the newest last
  int LastIndex = OldLastIndexDefault;
  std::vector<bool> BuyFlag;

 private:
  bool Offers(const std::string& style) const;
  void SetFlag(int oldIndex, bool isPaid);
  void SelectStyleByLastIndex();
  void AddStylesFromFlags();
  std::string EntryName(const char* field) const;

  std::string _lastSelect;
};
