#pragma once

namespace Protocol {
class UserItem;
}

/// After a live event, lets the server exchange the remaining tokens for items.
class ActivityCurrencyRecycler {
 public:
  /// Parameters: the server's result code (0: success), and the items.
  using OnRecycled = Callback<void(int, const std::vector<Protocol::UserItem>&)>;

  /// Returns true if there are tokens to exchange. Exchanges nothing.
  static bool CheckRecycle(int tokenId, int dataTokenCoin);
  /// Returns false if there are no tokens to exchange. Without a network, `callback` is called before this returns.
  static bool RecycleCoinOnNetwork(int tokenId, int dataTokenCoin, OnRecycled callback);
};
