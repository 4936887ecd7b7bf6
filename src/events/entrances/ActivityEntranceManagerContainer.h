#pragma once
#include "framework/SimpleSingleton.h"

class ActivityEntranceManager;
namespace engine {
class RichText;
}

/// Where live events leave the icons that lead to them, also while no home is there to show them. Its operations pass
/// over an empty id, and over one that is not known.
class ActivityEntranceManagerContainer : public SimpleSingleton<ActivityEntranceManagerContainer> {
 public:
  using Condition = Callback<bool()>;
  using ClickAction = Callback<void()>;
  using CountDownAction = Callback<void(Ref<RichText>)>;

  /// The icon shows while its condition holds. One that is known is registered anew, without its old callbacks. Events
  /// are made anew after a server's save: hand in closures that look theirs up by its id.
  void RegisterEntrance(const std::string& entranceId, Condition condition);
  /// Either callback may be none.
  void RegisterEntrance(const std::string& entranceId, Condition condition, ClickAction onClickAction,
                        CountDownAction onProcessTimeAction);
  /// For scripts: an icon that shows while the event is open, and how long that goes on. It looks every second, and a
  /// script's own closures would leave garbage each time.
  void RegisterActivityEntrance(const std::string& entranceId, const std::string& activityId,
                                ClickAction onClickAction);
  /// And while that holds.
  void RegisterActivityEntrance(const std::string& entranceId, const std::string& activityId, ClickAction onClickAction,
                                Condition alsoWhile);
  void RemoveEntrance(const std::string& entranceId);

  void ShowEntrance(const std::string& entranceId);
  void CloseEntrance(const std::string& entranceId);
  /// Has a shown icon look at its event again.
  void KnockOnEntrance(const std::string& entranceId);
  void ReloadAll();

  /// All whose condition holds, in the order of their registration.
  std::vector<std::string> CheckEntrance() const;
  Condition GetCondition(const std::string& entranceId) const;
  std::pair<ClickAction, CountDownAction> GetCallbacks(const std::string& entranceId) const;

  /// Set by the home's bars, and none without a home.
  PROPERTY Ref<ActivityEntranceManager> CompIns() const { return _compIns; }
  void SetCompIns(Ref<ActivityEntranceManager> manager);

 private:
  struct Entrance {
    std::string id;
    Condition condition;
    ClickAction click;
    CountDownAction countDown;
    bool Holds() const { return condition && condition(); }
  };
  friend class ActivityEntranceManager;

  Shared<const Entrance> Find(const std::string& entranceId) const;

  std::vector<Shared<const Entrance>> _actEntrance;
  Ref<ActivityEntranceManager> _compIns;
};
