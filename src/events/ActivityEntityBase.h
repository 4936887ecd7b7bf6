#pragma once
#include "events/ActivityBase.h"
#include "events/ActivityUniqueEvent.h"

class LevelPanelData;

/// Base of live events that do more than keep a schedule: they hear of levels, greet the player at home, and keep data
/// of their own.
class ActivityEntityBase : public ActivityBase {
 public:
  void Init(Shared<const Protocol::ActivityData> data) override;
  void ReloadActivity(Shared<const Protocol::ActivityData> data) override;
  void Destroy() override;

  virtual void InitActivityListeners();
  virtual void DestroyActivityListeners();
  /// Every event of every level arrives here: ask for its ActId. Questions what to show around a level come only once
  /// he has joined; what he wins before counts.
  virtual void OnActUniEvent(const ActivityUniqueEvent& e);

  // ---- While the player enters the home.
  /// Adds functions that open a panel when one is due, and tell whether they did.
  virtual void ProcessPopPanels(std::vector<Callback<bool()>>& popPanels);
  /// Something of his waits here. Then his panels come also when he is invited to no run any more.
  virtual bool OwesThePlayer() { return false; }
  /// Its end is ready to be told now, which comes before the greeting of another event.
  virtual bool HasFarewell() { return false; }
  /// Whether a screenplay was started. With skip none may start, but the bookkeeping goes on.
  virtual bool ProcessScreenplay(bool skip);
  virtual bool ProcessCancelableScreenplay(bool skip);

  // ---- The event's own data, mostly kept through SaveMiscData and GetMiscData.
  virtual void SaveData() = 0;
  /// Makes and saves a fresh record when there is none.
  virtual bool ReadData() = 0;
  virtual void ResetData() = 0;

  void ReRegisterEvents();
  /// For a script that looks for a fault.
  void PrintActUniEventMsg(const ActivityUniqueEvent&, const std::string&) const {}
  /// A level is being played, or was won and this event has not heard of it. A server's save makes events anew in the
  /// middle of one, so their own records cannot tell.
  bool HasOpenLevel() const;
  /// The reward of a stage, by its id; 0 for none.
  int GetStageBonusId(int stageId) const;
  /// The first icon of its row; empty for none.
  std::string EntranceId() const;

 protected:
  void SetRun(const Protocol::ActivityData& run) override;
  /// On a panel before that of the won level, if he knows the event.
  void ShowGain(const std::string& panel, Shared<LevelPanelData> gain) const;

 private:
  void Hear(const ActivityUniqueEvent& e);
  void FindOutAlone();
};
