#pragma once

namespace Tessel::Construct {

// Scripts get the record's own entries, for as long as these stay in their list.

/// How much of an item the player holds.
struct UserItemData : Tracked {
  UserItemData(int itemId = 0, int quantity = 0) : itemId(itemId), quantity(quantity) {}
  static UserItemData Zero(int itemId) { return {itemId}; }

  int itemId;
  int quantity;
};

/// How much of an item ever came and went.
struct UserItemDataRecord : Tracked {
  UserItemDataRecord(int itemId = 0, int cumulativeAddQuantity = 0, int cumulativeCostQuantity = 0)
      : itemId(itemId), cumulativeAddQuantity(cumulativeAddQuantity), cumulativeCostQuantity(cumulativeCostQuantity) {}
  static UserItemDataRecord Zero(int itemId) { return {itemId}; }

  int itemId;
  int cumulativeAddQuantity;
  int cumulativeCostQuantity;  // 0 or negative
};

}  // namespace Tessel::Construct

// They are values all the same: a script may fill their lists anew.
template <>
inline constexpr bool engine::describe::Copyable<Tessel::Construct::UserItemData> = true;
template <>
inline constexpr bool engine::describe::Copyable<Tessel::Construct::UserItemDataRecord> = true;
