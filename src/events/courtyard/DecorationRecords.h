#pragma once

class RepairGroupInfoData;

/// Which decorations of live events the player owns. It stands in the repair records, so it outlasts the events.
class DecorationRecords {
 public:
  using Groups = std::vector<Shared<const RepairGroupInfoData>>;

  static bool Has(const RepairGroupInfoData& group);
  /// The ids of those that he has.
  static OrderedSet<std::string> OwnedOf(const Groups& groups);
  /// The look of the home stays as it is: a thing that the story has not repaired yet only becomes the player's.
  static void Grant(const Groups& groups);
  static void TakeAway(const Groups& groups);
};
