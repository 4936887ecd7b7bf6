#include "events/EventKinds.h"

namespace {

using Bank = WwiseConfig::BankName;

/// All live events. Each comment begins with the folder of the event's code. If an id matches several rows, the first
/// of them is used.
constexpr EventKind KnownEvents[] = {
    // Folder lanterns/: won levels light the lanterns along the lane; each lantern contains a gift
    {"Act_MainThread", "LanternActivity"},
    // Folder flowers/: flowers that open while the player keeps winning, and put special pieces on the next board
    {"Act_FlowerDecoration", "FlowerActivity", "FlowerActData"},
    // Folder coffer/: a safebox that fills with gold, and is sold at a low price
    {"Act_Safebox", "SafeboxActivity", "SafeboxActivityData", Bank::SafeBox},
    // Folder trip/: a drive over the mountains to the sea, with its own levels
    {"Act_HawaiiTrip", "HawaiiTripManager", "HawaiiTripWonData", Bank::HawaiiTrip},
    // Folder seaside/: a stay by the sea; the rewards of its own levels are decorations for the home
    {"Act_SublineConstruct_Hawaii_2020", "SublineConstructAct", "SublineConstructActData", Bank::HawaiiTrip_02},
    // Folder courtyard/: won levels give pomegranates, which pay for decorations in the courtyard
    {"Act_Construct_*", "ConstructConfigurableActivity", "ConstructActDataBase"},
    // Folder courtyard/: the last day of the courtyard event, when each won level gives twice as many pomegranates
    {"Act_Double_Construct", "ConstructDoubleActivity"},
    // Folder dare/: endless levels: after the last level, the character Fenn lets the player repeat old ones
    {"Act_InfiniteLevel", "InfiniteLevelActivity", "InfiniteLevelData"},
    // Folder parcels/: packs that are on sale for a few days
    {"ACT_GIFT*", "GiftActivity", "ActivityGiftData"},
    // Folder league/: players win rockets in levels, and compete for the most rockets. Disabled, because
    // LeagueManager::Enabled() returns false.
    {"Act_RocketLeague", "LeagueManager", "", Bank::Rocket},
    // Folder bird/: a bird collects the energy of special pieces, and turns normal pieces into planes (a kind of
    // special piece). Disabled, because the row has no class name.
    {"Act_Shuriken", "", "ShurikenActData"},
    // Folder tower/: a wind tower that grows with every won level. Disabled, because the row has no class name.
    {"Act_PocketBuilding", "", "PocketBuildingData"},
};

bool Matches(const EventKind& kind, std::string_view activityId) {
  return kind.id.ends_with('*') ? activityId.starts_with(kind.id.substr(0, kind.id.size() - 1)) : activityId == kind.id;
}

}  // namespace

std::span<const EventKind> EventKinds() { return KnownEvents; }

const EventKind& KindOf(const std::string& activityId) {
  static constexpr EventKind unknown{};
  const auto* kind = std::ranges::find_if(KnownEvents, [&](const EventKind& one) { return Matches(one, activityId); });
  return kind == std::end(KnownEvents) ? unknown : *kind;
}
