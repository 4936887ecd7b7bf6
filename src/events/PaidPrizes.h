#pragma once
#include "engine/script/ScriptTable.h"

/// One that PanelDayOverBonus2 shows.
struct PaidPrize {
  int BonusId = 0;
  std::string Look;  // what else of the panel's data is true for it
  int Gold = 0;      // that lay in a coffer: no sheet knows how much
  bool operator==(const PaidPrize& other) const { return BonusId == other.BonusId && Look == other.Look; }
};

/// Prizes that are in the player's record, and that he has not seen yet: he may be called away before their gift opens.
/// The home shows them when he is back. They lie among the live events' records, so that a save which takes the place
/// of this one takes them along.
class PaidPrizes {
 public:
  /// Opens the gift at once. data: what else its panel is told. Scenes and maps wait for OnFinish or OnTotalFinish, so
  /// these come also when it cannot open, and he sees it another time.
  static void Show(int bonusId, const std::string& skin, ScriptTable data);
  /// With the payment. One that is noted already is shown once.
  static void Note(int bonusId, const std::string& look = "", int gold = 0);
  static void Strike(int bonusId, const std::string& look = "");
  static std::vector<PaidPrize> All();
  /// Takes no memory, for the home asks with each second.
  static bool HasAny();
};
