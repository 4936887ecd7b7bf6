#pragma once

/// A special offer, as it is saved. Times are in seconds of game time.
class SpecialOfferGiftUserData {
 public:
  int PopTimeEndStamp = 0;   // until then, no new offer can take its place
  int StayTimeEndStamp = 0;  // until then it can be bought
  std::string ShopBuyId;
  bool hasPurchased = false;
  int levelBoostTipsItemId = 0;  // the item that was recommended for the level at that time
};
