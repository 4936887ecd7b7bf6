#pragma once

/// A special offer, as it is saved. Times are time stamps of the game clock, see TimeUtility.
class SpecialOfferGiftUserData {
 public:
  int PopTimeEndStamp = 0;   // until then, no other offer can replace this one
  int StayTimeEndStamp = 0;  // until then it can be bought
  std::string ShopBuyId;
  bool hasPurchased = false;
  int levelBoostTipsItemId = 0;  // the item that was recommended for the level when the offer was made
};
