/*
 * Answers questions about the ladder of leagues: the neighbours of a league, which of two is
 * higher, and what a rank brings. The order of the rows in DataArray is the order of the leagues,
 * so moving a row changes the neighbours and comparisons. Bonus and promotion depend only on the
 * league's own row.
 */
#include "config/sheets/events/LeagueStateInfoSheet.h"

#include "engine/files/text/Text.h"

Shared<const LeagueStateInfoData> LeagueStateInfoSheet::GetLeagueStateInfoData(const std::string& LeagueId) const {
  return Find(LeagueId);
}

std::string LeagueStateInfoSheet::Neighbour(const std::string& leagueId, int step) const {
  const auto at = std::ranges::find(DataArray, leagueId, [](const auto& row) { return row->LeagueId; });
  if (at == DataArray.end()) return DataArray.at(0)->LeagueId;
  const int place = static_cast<int>(at - DataArray.begin()) + step;
  // With 5 leagues, a step of 1 from the top one at index 4 gives 5, which is clamped to 4, so the
  // top league is its own next league.
  return DataArray[std::clamp(place, 0, static_cast<int>(DataArray.size()) - 1)]->LeagueId;
}

std::string LeagueStateInfoSheet::GetNextLeagueId(const std::string& leagueId) const { return Neighbour(leagueId, 1); }

std::string LeagueStateInfoSheet::GetPrevLeagueId(const std::string& leagueId) const { return Neighbour(leagueId, -1); }

int LeagueStateInfoSheet::GetLeagueIndex(const std::string& leagueId) const {
  // Searches from the end, so running out of rows leaves 0, the result for an unknown id.
  int place = static_cast<int>(DataArray.size());
  while (place > 0 && DataArray[place - 1]->LeagueId != leagueId) --place;
  return place;
}

bool LeagueStateInfoSheet::IsHigherLeague(const std::string& newLeagueId, const std::string& oldLeagueId) const {
  // An unknown id has index 0 and therefore counts as lower than every existing league.
  return GetLeagueIndex(newLeagueId) > GetLeagueIndex(oldLeagueId);
}

int LeagueStateInfoSheet::GetBonusId(const std::string& leagueId, int rank) const {
  const auto row = Find(leagueId);
  if (!row) return 0;
  // The first matching band wins, so bands must be in ascending order of rank. With
  // "3,101|10,102", rank 4 fails 4 <= 3 and then gets 102 because 4 <= 10.
  for (const std::string& band : Split(row->BonusId, '|')) {
    const std::vector<std::string> parts = Split(band, ',');
    // A band without a second part, or with a part that can't be parsed, is skipped.
    const auto lowest = TryParse<int>(parts[0]), bonus = parts.size() > 1 ? TryParse<int>(parts[1]) : std::nullopt;
    if (lowest && bonus && rank <= *lowest) return *bonus;
  }
  return 0;
}

LeaguePromotionResult LeagueStateInfoSheet::GetPromotionResult(const std::string& leagueId, int rank) const {
  // A rank below 1 is treated like an unknown league: no promotion and no relegation.
  const auto row = rank > 0 ? Find(leagueId) : nullptr;
  if (!row) return LeaguePromotionResult::None;
  // Tested first, so moving up wins if the two ranges overlap.
  if (rank <= row->UpgradeRank) return LeaguePromotionResult::Upgrade;
  return rank >= row->DowngradeRank ? LeaguePromotionResult::Downgrade : LeaguePromotionResult::None;
}
