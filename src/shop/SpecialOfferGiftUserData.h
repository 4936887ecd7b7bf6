#pragma once

/// One special offer, as it is saved. Times are seconds of the game clock.
class SpecialOfferGiftUserData {
 public:
  int PopTimeEndStamp = 0;   // until then it keeps its place
  int StayTimeEndStamp = 0;  // until then it can be bought
  std::string ShopBuyId;
  bool hasPurchased = false;
  int levelBoostTipsItemId = 0;  // what the level at that time was advised to take along
};
