#pragma once

class RepairGroupInfoData;

/// Tells which decorations of live events the player owns. This is stored in the home's repair records, so the player
/// keeps the decorations after the events.
class DecorationRecords {
 public:
  using Groups = std::vector<Shared<const RepairGroupInfoData>>;

  static bool Has(const RepairGroupInfoData& group);
  /// Returns the ids of the repair groups that the player owns.
  static OrderedSet<std::string> OwnedOf(const Groups& groups);
  /// Makes the player the owner of the decorations. This doesn't change how the home looks, and doesn't repair
  /// anything.
  static void Grant(const Groups& groups);
  static void Revoke(const Groups& groups);
};
