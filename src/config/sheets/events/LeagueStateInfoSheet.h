#pragma once
#include "config/RowSheet.h"

enum class LeaguePromotionResult { None, Upgrade, Downgrade };

class LeagueStateInfoData : public TamberUtils::CSVData {
 public:
  std::string LeagueId;
  // What panels show.
  std::string Name;
  std::string Icon;
  std::string Atlas;
  // For the server, as the columns below BonusId.
  int LeagueCapacity = 0;
  int RobotCapacity = 0;
  int UpgradeRank = 0;    // the last that rises
  int DowngradeRank = 0;  // the first that goes down
  std::string BonusId;    // "3,101|10,102": up to rank 3 the bonus 101
  int BotDifficulty = 0;
  int BotUpdateTimes = 0;
  int BotInitScore = 0;
  int BotInitScoreDiff = 0;
  std::string BotScoreDistribution;
  int GroupDivideByLevel = 0;
};

/// The leagues, the lowest first.
class LeagueStateInfoSheet : public KeyedSheet<LeagueStateInfoData, &LeagueStateInfoData::LeagueId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/RocketLeague/LeagueStateInfo";
  LeagueStateInfoSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  Shared<const LeagueStateInfoData> GetLeagueStateInfoData(const std::string& LeagueId) const;
  // At an end of the ladder the same again; the lowest for one that is not there. The sheet needs a row.
  std::string GetNextLeagueId(const std::string& leagueId) const;
  std::string GetPrevLeagueId(const std::string& leagueId) const;
  /// From 1; 0 for none.
  int GetLeagueIndex(const std::string& leagueId) const;
  bool IsHigherLeague(const std::string& newLeagueId, const std::string& oldLeagueId) const;
  /// 0 for none.
  int GetBonusId(const std::string& leagueId, int rank) const;
  LeaguePromotionResult GetPromotionResult(const std::string& leagueId, int rank) const;

 private:
  std::string Neighbour(const std::string& leagueId, int step) const;
};
