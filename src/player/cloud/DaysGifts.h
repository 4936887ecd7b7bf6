#pragma once
#include "player/UserItemData.h"

/// The gift of one of the week's letters.
struct DaysGift {
  int day = 0;                                         // on which he has opened it
  int letter = 0;                                      // of the week, from 1
  std::vector<Tessel::Construct::UserItemData> goods;  // as they were paid; none of what came before there were notes
};

/// The gifts of all letters that are in this save, at most one a day. The server books a letter for all his devices, so
/// its gift comes along with whichever save he goes on with, once: the notes travel with it.
struct DaysGifts {
  static std::vector<DaysGift> All();
  /// Another save has taken the place of this one, with these.
  static void Replace(std::vector<DaysGift> notes);
  /// What is older than the first note was there before.
  static bool Has(const DaysGift& gift);
  /// Leaves saving to the caller. What comes from elsewhere brings no endless life, for its hour may be over.
  static void Pay(const DaysGift& gift, bool isFromElsewhere = false);
  /// What another save of his has and this one lacks.
  static void Merge(const std::vector<DaysGift>& others);
};
