#pragma once

namespace Protocol {
class ProtoRepairData;
}

/// The styles that the player owns and has chosen for one repair.
class RepairData : public Tracked {
 public:
  static constexpr const char* TrashDecStyle = "0";
  static constexpr const char* FixedNormalDecStyle = "Norm";
  static constexpr const char* DefaultSelectableDecStyle = "1";
  static bool IsDefaultDecStyle(const std::string& style) { return style == "<null>"; }
  static bool IsTrashDecStyle(const std::string& style) { return style == TrashDecStyle; }
  // TODO: with the special styles.
  static bool IsNewDecStyle(const std::string& style) { return style == "1" || style == "2" || style == "3"; }
  static bool IsNewOrNormDecStyle(const std::string& style) { return IsNewDecStyle(style) || style == "Norm"; }
  static bool SearchDecStyle(const std::string& name, std::string& style) {
    style = name.find('_') == std::string::npos ? "" : name.substr(name.rfind('_') + 1);
    return IsTrashDecStyle(style) || IsNewOrNormDecStyle(style);
  }

  // TODO: the styles, once the home has repairs.
  std::string LastSelect() const { return ""; }
  bool IsNull() const { return true; }
  void AddRangeDecStyleUnique(const std::vector<std::string>&) {}
  void SetAsPaid(const std::string&) {}
  void SetLastSelect(const std::string&) {}
  Protocol::ProtoRepairData GenerateRepairData() const;

  std::string RepairID;
  std::vector<std::string> DecStyles;
  int LastIndex = -1;
  std::vector<uint8_t> BuyFlag;
};
