#pragma once

namespace Protocol {
class ProtoRepairData;
}

/// The styles that the player owns and has chosen for one repair.
class RepairData : public Tracked {
 public:
  // TODO: the styles, once the home has repairs.
  void SetAsPaid(const std::string&) {}
  void SetLastSelect(const std::string&) {}
  Protocol::ProtoRepairData GenerateRepairData() const;

  std::string RepairID;
};
