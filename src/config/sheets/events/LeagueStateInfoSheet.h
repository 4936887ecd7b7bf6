#pragma once
#include "config/RowSheet.h"

enum class LeaguePromotionResult { None, Upgrade, Downgrade };

class LeagueStateInfoData : public TamberUtils::CSVData {
 public:
  std::string LeagueId;
  // Name and icon of the league, as shown in panels.
  std::string Name;
  std::string Icon;
  std::string Atlas;
  // LeagueCapacity, RobotCapacity and the columns after BonusId are only used by the server.
  int LeagueCapacity = 0;
  int RobotCapacity = 0;
  int UpgradeRank = 0;    // last rank that moves up to the next league
  int DowngradeRank = 0;  // first rank that moves down
  std::string BonusId;    // "3,101|10,102": bonus 101 up to rank 3, bonus 102 up to rank 10
  int BotDifficulty = 0;
  int BotUpdateTimes = 0;
  int BotInitScore = 0;
  int BotInitScoreDiff = 0;
  std::string BotScoreDistribution;
  int GroupDivideByLevel = 0;
};

/// The leagues, from the lowest to the highest.
class LeagueStateInfoSheet : public KeyedSheet<LeagueStateInfoData, &LeagueStateInfoData::LeagueId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/RocketLeague/LeagueStateInfo";
  LeagueStateInfoSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  Shared<const LeagueStateInfoData> GetLeagueStateInfoData(const std::string& LeagueId) const;
  // If there is no higher or lower league, these functions return the same league. For an unknown id, they return the
  // lowest league. The sheet must not be empty.
  std::string GetNextLeagueId(const std::string& leagueId) const;
  std::string GetPrevLeagueId(const std::string& leagueId) const;
  /// Returns the position of the league, counted from 1, or 0 if it doesn't exist.
  int GetLeagueIndex(const std::string& leagueId) const;
  bool IsHigherLeague(const std::string& newLeagueId, const std::string& oldLeagueId) const;
  /// Returns 0 if this rank gets no bonus.
  int GetBonusId(const std::string& leagueId, int rank) const;
  LeaguePromotionResult GetPromotionResult(const std::string& leagueId, int rank) const;

 private:
  std::string Neighbour(const std::string& leagueId, int step) const;
};
