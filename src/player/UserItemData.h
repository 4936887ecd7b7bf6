#pragma once

namespace Tessel::Construct {

/// How much of an item the player holds.
struct UserItemData {
  static UserItemData Zero(int itemId) { return {itemId}; }

  int itemId = 0;
  int quantity = 0;
};

/// How much of an item ever came and went.
struct UserItemDataRecord {
  static UserItemDataRecord Zero(int itemId) { return {itemId}; }

  int itemId = 0;
  int cumulativeAddQuantity = 0;
  int cumulativeCostQuantity = 0;  // 0 or negative
};

}  // namespace Tessel::Construct
