#pragma once
#include "events/ActivityEntityBase.h"
#include "events/league/LeagueGroup.h"

class AttribEvent;
class LeagueStateInfoSheet;
namespace Protocol {
class FetchLeagueRewardRes;
}

/// The rocket league. Rockets from won levels first fill the stages of a qualification. After that the score goes to
/// the server, which ranks the players of a group and promotes the best. The league is switched off in this edition:
/// Enabled() returns false, so it shows nothing and counts nothing.
class LeagueManager : public ActivityEntityBase, public INetDataActivity, public INetStateActivity {
 public:
  /// Parameters: Protocol::Code, and the group or null.
  using OnGroup = Callback<void(int, Shared<const LeagueGroup>)>;
  /// Parameters: Protocol::Code, bonus id, new league id, old league id.
  using OnReward = Callback<void(int, int, const std::string&, const std::string&)>;

  /// Returns null if there is no league.
  PROPERTY static Ref<LeagueManager> Instance();

  /// Always returns false, even while the league is open.
  PROPERTY bool Enabled() const override { return false; }
  /// Does nothing: the league is always disabled.
  void SetEnabled(bool) override {}
  void Init(Shared<const Protocol::ActivityData> data) override;
  void Destroy() override;
  void OnLoginResponse(const Protocol::LoginResponse& response) override;
  void InitActivityListeners() override;
  void DestroyActivityListeners() override;
  void OnActUniEvent(const ActivityUniqueEvent& e) override;
  void HandleMissedAttribEvent(const AttribEvent& e) override;
  // The server stores the data of the league. So both functions only send the score to the server, and ReadData() reads
  // nothing.
  void SaveData() override;
  bool ReadData() override;
  void ResetData() override;
  /// Calls `onSuccess` when the data has arrived, but before it is applied.
  void SendNetDataRequest(Callback<void()> onSuccess) override;

  // ---- Score and group
  using ActivityEntityBase::Reset;
  /// Clears the score and the group. `isHard` has no effect.
  void Reset(bool isHard);
  int64_t LastProgress = 0;  // the score before the last change
  int64_t Progress = 0;      // the score as this device counts it
  int LastRank = 0;          // the player's rank when the group was last loaded
  /// Creates a new group if there is none.
  PROPERTY Shared<LeagueGroup> CurrentLeague();
  PROPERTY std::string LeagueId();
  void SetLeagueId(const std::string& value);
  PROPERTY std::string GroupId();
  PROPERTY std::string LastLeagueId() const;  // the league id when the group was last loaded
  /// Returns the state as of the last update.
  PROPERTY Protocol::ActivityState State();
  /// Updates the state, and returns it.
  PROPERTY Protocol::ActivityState LatestState();
  /// Returns the player's entry in the group. Its score and rank are 0 if the player isn't in the group.
  PROPERTY LeagueMember PlayerRank();
  PROPERTY int Rank();
  /// Derives the state from the server's data, the time and the stages.
  void UpdateLeagueState();
  /// Returns true while rockets that the player wins in levels are added to their score in the league.
  PROPERTY bool IsInActivity();
  bool IsCurrentLeagueData(const LeagueGroup& group) const;
  int GetRankBonusId(const std::string& leagueId, int rank) const;
  void OnAttribEvent(const AttribEvent& e);

  // ---- Server (LeagueManager.Server.cpp). Callbacks may be empty, and are called at most once.
  /// Applies a group from the server. `initial`: also takes the score from it. `update`: also updates the state.
  void MergeRemoteLeague(Link<const Protocol::RocketLeagueGroup> group, bool initial, bool update);
  void SendUpdateScoreReq(OnGroup callback = {});
  void SendGetLeagueDataReq(OnGroup callback = {});
  /// Requests the prize of a run that is over. Does nothing if there is no such run, or if its prize was already
  /// granted.
  void SendGetLeagueRewardReq(OnReward callback = {});
  /// Requests the group, but at most once an hour. Returns false if it sent no request.
  bool FetchLeagueData(OnGroup callback = {});
  /// Sends the score if the server's score is lower. Returns false if it sent no request.
  bool SendLocalCachedScore(OnGroup callback = {});

  // ---- What the player sees (LeagueManager.Home.cpp). The bool functions return true if something was shown.
  bool ShowPreActivityPanel();
  bool PlayStartPlot(bool skip);
  /// Plays the start scene in any state of the league.
  bool FixedPlayStartPlot(bool skip);
  /// Grants the rewards of the completed stages. Returns true if there were any. OpenPreActivityBonusPanel() shows them
  /// later.
  bool ShowPreActivitySummary(bool skip);
  void OpenPreActivityBonusPanel();
  /// Completes the qualification if the score has reached the total goal, but the last stage isn't completed. Sends the
  /// script event "OnFixLeagueErrorIconState".
  bool ShowFixLeaguePreSummaryPanel();
  bool PlayEndPlot(bool skip);
  bool PlaySummaryPlot();
  /// Requests the prize of a run that is over, and grants it. If that fails, shows a message.
  void GetLeagueReward();
  /// Called at each return to the home scene. Requests the prize of a run that is over, and grants it. If that fails,
  /// shows no message, because the player hasn't asked for the prize.
  void CollectReward();
  /// Returns true if the player has received a prize without seeing it, for example because they didn't wait for the
  /// server's response. The home scene shows the prize when nothing else needs the player's attention.
  PROPERTY bool HasUnseenPrize() const;
  void ShowUnseenPrize();
  /// Returns true if the home scene should show the league's icon.
  bool CheckShowIconCondition();
  void OnPrepareForLevelQuitTip(ActEventDataBase* extraData);

  int _cachedBonusId = 0;  // bonus id of a qualification reward that was granted, but not shown yet; 0 for none
  int _cachedGold = 0;     // the player's gold after that reward was granted
  bool _cachedSkip = false;

 private:
  static Shared<const LeagueStateInfoSheet> LeagueSheet();
  void SetState(Protocol::ActivityState state);
  bool HoldsAnEarlierRun() const;
  void StartNewRun();
  void MarkRunRewarded();
  /// A prize that was requested, but whose response hasn't arrived yet.
  struct RequestedPrize {
    std::string league;   // empty if no prize is requested
    int rank = 0;         // the rank at the time of the request
    std::string rockets;  // the player's score as a text; may already be the score of the next run
  };
  RequestedPrize UnansweredPrizeRequest() const;
  void UpdateAnalyticsProfile();
  template <class Answer>
  void PostAndMergeGroup(const google::protobuf::Message& request, const char* operation, OnGroup callback);
  /// Applies the response, and returns the bonus for the player's rank. If the response is already about the next run,
  /// uses the rank from the time of the request.
  static int ApplyResponseAndGetBonusId(const Protocol::FetchLeagueRewardRes& answer, const RequestedPrize& asked);
  static void GrantReward(int code, int bonusId, const std::string& newLeague, const std::string& oldLeague);
  void QueuePrizePanel(int bonusId, const std::string& newLeague, const std::string& oldLeague);
  bool ClaimCompletedStages(bool playsSuccess, bool skip);

  static constexpr int _minFetchInterval = 3600;
  Callback<void()> _showPrize;  // shows the prize of a run; empty if the player has seen it
  int _lastFetchTime = 0;
  bool _isAskingForPrize = false;
  Shared<LeagueGroup> _currentLeague;
  std::string _lastLeagueId;
};
