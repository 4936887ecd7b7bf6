#pragma once
#include "framework/SimpleSingleton.h"

class ActivityEntranceManager;
namespace engine {
class RichText;
}

/// Stores which icons live events want to show. Events can register icons even if the home scene isn't loaded. Empty
/// and unknown ids are ignored.
class ActivityEntranceManagerContainer : public SimpleSingleton<ActivityEntranceManagerContainer> {
 public:
  using Condition = Callback<bool()>;
  using ClickAction = Callback<void()>;
  using CountDownAction = Callback<void(Ref<RichText>)>;

  /// Registers an icon, which is shown while `condition` returns true. If the id is already registered, its entry and
  /// callbacks are replaced. Events are recreated when a save from the server is loaded, so a callback must find its
  /// event by id.
  void RegisterEntrance(const std::string& entranceId, Condition condition);
  /// Registers an icon with callbacks for taps and for the text below it. Both may be null.
  void RegisterEntrance(const std::string& entranceId, Condition condition, ClickAction onClickAction,
                        CountDownAction onProcessTimeAction);
  /// For scripts: registers an icon that is shown while the event is open, with the time that is left. The condition
  /// and the text are updated every second in C++, because Lua closures would create garbage each time.
  void RegisterActivityEntrance(const std::string& entranceId, const std::string& activityId,
                                ClickAction onClickAction);
  /// Registers an icon that is shown while the event is open, or while `orWhile` returns true.
  void RegisterActivityEntrance(const std::string& entranceId, const std::string& activityId, ClickAction onClickAction,
                                Condition orWhile);
  void RemoveEntrance(const std::string& entranceId);

  void ShowEntrance(const std::string& entranceId);
  /// Closes the icon until the next check of its condition. To close it for good, call RemoveEntrance().
  void CloseEntrance(const std::string& entranceId);
  /// Calls OnWakeUp() of the icon, if it is shown.
  void KnockOnEntrance(const std::string& entranceId);
  void ReloadAll();

  /// Returns the ids of all icons whose condition is met, in the order of registration.
  std::vector<std::string> CheckEntrance() const;
  Condition GetCondition(const std::string& entranceId) const;
  std::pair<ClickAction, CountDownAction> GetCallbacks(const std::string& entranceId) const;

  /// The component that shows the icons. It registers itself here when the home scene is loaded. Null if the home scene
  /// isn't loaded.
  PROPERTY Ref<ActivityEntranceManager> CompIns() const { return _compIns; }
  void SetCompIns(Ref<ActivityEntranceManager> manager);

 private:
  struct Entrance {
    std::string id;
    Condition condition;
    ClickAction click;
    CountDownAction countDown;
    bool IsConditionMet() const { return condition && condition(); }
  };
  friend class ActivityEntranceManager;

  Shared<const Entrance> Find(const std::string& entranceId) const;

  std::vector<Shared<const Entrance>> _actEntrance;
  Ref<ActivityEntranceManager> _compIns;
};
