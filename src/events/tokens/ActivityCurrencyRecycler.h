#pragma once

namespace Protocol {
class UserItem;
}

/// Lets the server give items for the tokens that are left when an event is over.
class ActivityCurrencyRecycler {
 public:
  /// A code of the server, 0 for success, and the items.
  using OnRecycled = Callback<void(int, const std::vector<Protocol::UserItem>&)>;

  static bool CheckRecycle(int tokenId, int dataTokenCoin);
  /// False when there is nothing to ask for. Without network the callback comes before this returns.
  static bool RecycleCoinOnNetwork(int tokenId, int dataTokenCoin, OnRecycled callback);
};
