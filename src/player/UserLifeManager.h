#pragma once
#include "ui/LanguageCode.h"

class LanguageChangeEvent;
class UnbiasedTimeAdjustEvent;

namespace Tessel {
namespace Construct {
class UserInfoManager;
}

/// The rules of lives: they come back one by one with the game clock, also while the game is closed, and are not spent
/// while they are infinite. The record keeps the count, as an item, and the times.
class UserLifeManager : public Tracked {
 public:
  static constexpr const char* LIFE_FULL_STR = "ui_text_1";

  explicit UserLifeManager(Construct::UserInfoManager& owner);
  void InitConfig();
  void InitAsNewUser();
  void InitFromUserData();
  /// Each frame; it writes only when something has changed.
  void UpdateLife();

  int64_t FixDeltaTimeThreshold = 900;  // smaller corrections of the clock are let pass
  bool isInfiniteLifePeriod = false;
  int LIFE_MAX_COUNT = 0;
  int LIFE_RECOVER_DURATION = 0;

  PROPERTY int LifeCount();
  bool HasLife();
  bool IsLifeFull();
  /// Seconds until all are back; -1 when they are.
  int GetFullLifeTime();

  void CostLife(int cost, const std::string& triggerEvent = "");
  void AddLife(int AddCount, const std::string& triggerEvent = "");
  /// Up or down, as far as there is room.
  void ChangeLife(int change, const std::string& triggerEvent);
  /// Going down counts as a lost level.
  void SetLife(int count);
  void FailedAGame(int cost);
  void AddInfiniteLifeTime(int time);
  void ClearInfiniteLife();

  /// Count and recovery together. Lives that time has brought leave the progress towards the next one as it is.
  void UpdateLifeCount(int count, bool updateByTime, const std::string& triggerEvent = "");
  /// The count alone, with the stored item, its totals and reports.
  void SetLifeCount(int count, const std::string& triggerEvent = "");
  void SetLifeCountCache(int count);
  void UpdateLifeRecStartTime(int time);
  void UpdateInfiniteRecStartTime(int time);
  int GetElapsedTimeFromLastLife(int oldGameTime) const;

  // ---- What the display of lives says. The fake values stand for those of a moment ago, while a reward still flies.
  std::string FormatLifeRecTime();
  std::string FormatLifeRecTime(int fakeLifeCount, bool fakeInfiniteLifePeriod, int fakeTime, int fakeRecoverStartTime);
  std::string GetLifeFullStr();
  std::string GetLifeRecTime();
  std::string GetLifeRecTime(int fakeRecoverStartTime);
  std::string GetInfiniteLifeRecTime(int fakeTime = 0);
  /// "01d01h", "01h00m" or "23:20".
  std::string FormattingTime(int seconds);
  std::string GetFormattingTime(int time, int timeSpan, int timeNextSpan, const std::string& format) const;
  /// Seconds after which the last text should be asked for again.
  PROPERTY float LifeTimeCheck() const;

 private:
  void OnLanguageChangeEvent(const LanguageChangeEvent& e);
  void OnFixLifeCountAndRecoverTime(const UnbiasedTimeAdjustEvent& e);
  void NoteUntilTold(int start, int gained);
  void MovePassWithClock(const UnbiasedTimeAdjustEvent& e);
  void ResumePass();
  /// In seconds.
  int PassLeft() const;
  /// By the clock that has run since it was last seen.
  int PassLeftAt(int64_t now) const;
  /// Notes how much is left, and gives it.
  int NotePassLeft(int left);

  Construct::UserInfoManager* _owner;
  std::string _lifeFullStr;
  LanguageCode _currentLanguage = LanguageCode::None;  // of that text
  std::optional<int> _lifeCountCache;
  float _lifeTimeCheck = 0;
  int _passSeenAt = 0;
  bool _isPassOfThisClock = false;  // its end was noted in this run
};

}  // namespace Tessel
