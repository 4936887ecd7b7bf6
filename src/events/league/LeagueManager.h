#pragma once
#include "events/ActivityEntityBase.h"
#include "events/league/LeagueGroup.h"

class AttribEvent;
class LeagueStateInfoSheet;
namespace Protocol {
class FetchLeagueRewardRes;
}

/// The league of rockets. Those of won levels first fill the stages of a qualification; then the score goes to the
/// server, which ranks the players of a group and lets the best rise. In this edition it sleeps: Enabled is false, and
/// so it greets nobody and counts nothing.
class LeagueManager : public ActivityEntityBase, public INetDataActivity, public INetStateActivity {
 public:
  using OnGroup = Callback<void(int, Shared<const LeagueGroup>)>;  // a Protocol::Code, and the group if one came
  using OnReward = Callback<void(int, int, const std::string&, const std::string&)>;  // code, bonus, league now, before

  /// None while there is no league.
  PROPERTY static Ref<LeagueManager> Instance();

  PROPERTY bool Enabled() const override { return false; }
  void SetEnabled(bool) override {}
  void Init(Shared<const Protocol::ActivityData> data) override;
  void Destroy() override;
  void OnLoginResponse(const Protocol::LoginResponse& response) override;
  void InitActivityListeners() override;
  void DestroyActivityListeners() override;
  void OnActUniEvent(const ActivityUniqueEvent& e) override;
  void HearAlone(const AttribEvent& e) override;
  // Both send the score, for the server keeps all that there is.
  void SaveData() override;
  bool ReadData() override;
  void ResetData() override;
  void SendNetDataRequest(Callback<void()> onSuccess) override;

  // ---- The score and the group.
  using ActivityEntityBase::Reset;
  /// Forgets both, whatever the flag.
  void Reset(bool isHard);
  int64_t LastProgress = 0;  // before the last change
  int64_t Progress = 0;      // as the game counts it
  int LastRank = 0;          // when the group came
  /// A new one where there is none.
  PROPERTY Shared<LeagueGroup> CurrentLeague();
  PROPERTY std::string LeagueId();
  void SetLeagueId(const std::string& value);
  PROPERTY std::string GroupId();
  PROPERTY std::string LastLeagueId() const;  // when the group came
  /// As it was last derived.
  PROPERTY Protocol::ActivityState State();
  /// Derives it first.
  PROPERTY Protocol::ActivityState LatestState();
  /// The player in the group; without score and rank while he is not in it.
  PROPERTY LeagueMember PlayerRank();
  PROPERTY int Rank();
  /// From what the server has said, the time, and the stages.
  void UpdateLeagueState();
  /// Rockets count.
  PROPERTY bool IsInActivity();
  bool IsCurrentLeagueData(const LeagueGroup& group) const;
  int GetRankBonusId(const std::string& leagueId, int rank) const;
  void OnAttribEvent(const AttribEvent& e);

  // ---- The server (LeagueManager.Server.cpp). Each callback may be none, and comes once.
  /// Takes the score from it too when initial is set.
  void MergeRemoteLeague(Link<const Protocol::RocketLeagueGroup> group, bool initial, bool update);
  void SendUpdateScoreReq(OnGroup callback = {});
  void SendGetLeagueDataReq(OnGroup callback = {});
  /// Only for a run that is over and not paid yet.
  void SendGetLeagueRewardReq(OnReward callback = {});
  /// Asks at most once an hour. False when it did not.
  bool FetchLeagueData(OnGroup callback = {});
  /// Sends a score that the server has missed.
  bool SendLocalCachedScore(OnGroup callback = {});

  // ---- What the player meets (LeagueManager.Home.cpp). They tell whether something was shown.
  bool ShowPreActivityPanel();
  bool PlayStartPlot(bool skip);
  bool FixedPlayStartPlot(bool skip);
  /// Pays the stages that are complete. OpenPreActivityBonusPanel shows what came of them.
  bool ShowPreActivitySummary(bool skip);
  void OpenPreActivityBonusPanel();
  /// Ends a qualification whose goal is reached, though the last stage is not. "OnFixLeagueErrorIconState" tells of it.
  bool ShowFixLeaguePreSummaryPanel();
  bool PlayEndPlot(bool skip);
  bool PlaySummaryPlot();
  /// Asks for the prize of a run that is over, and grants it.
  void GetLeagueReward();
  /// One that is paid, and that he has not seen: he may not have waited for the answer. The home shows it when it is
  /// calm.
  PROPERTY bool HasUnseenPrize() const;
  void ShowUnseenPrize();
  /// Of the icon at home.
  bool CheckShowIconCondition();
  void OnPrepareForLevelQuitTip(ActEventDataBase* extraData);

  int _cachedBonusId = 0;  // of the stages last paid, until it is shown; 0 for none
  int _cachedGold = 0;     // the player's, after them
  bool _cachedSkip = false;

 private:
  static Shared<const LeagueStateInfoSheet> Ladder();
  void SetState(Protocol::ActivityState state);
  bool HoldsAnEarlierRun() const;
  void StartNewRun();
  void EndRun();
  /// The prize that he has asked for without hearing an answer.
  struct AskedPrize {
    std::string league;   // empty for none
    int rank = 0;         // as he last saw it
    std::string rockets;  // what Misc keeps else: those of the run that he takes part in, which may be the next one
  };
  AskedPrize UnheardPrize() const;
  void ReportProfile();
  template <class Answer>
  void AskForGroup(const google::protobuf::Message& request, const char* operation, OnGroup callback);
  /// The bonus of the rank that the answer tells; of the one asked for when it tells of the next run.
  static int TakeReward(const Protocol::FetchLeagueRewardRes& answer, const AskedPrize& asked);
  static void GrantReward(int code, int bonusId, const std::string& newLeague, const std::string& oldLeague);
  void KeepPrize(int bonusId, const std::string& newLeague, const std::string& oldLeague);
  bool PayStages(bool playsSuccess, bool skip);

  static constexpr int _minFetchInterval = 3600;
  Callback<void()> _showPrize;  // of a run; none when he has seen it
  int _lastFetchTime = 0;
  bool _isAskingForPrize = false;
  Shared<LeagueGroup> _currentLeague;
  std::string _lastLeagueId;
};
