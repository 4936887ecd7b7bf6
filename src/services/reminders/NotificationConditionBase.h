#pragma once
#include "engine/core/Owned.h"

/// A condition for a reminder, such as "currentlevel(20)". Unknown conditions are always fulfilled.
class NotificationConditionBase : public Tracked {
 public:
  virtual void Init(const std::vector<std::string>&) {}
  virtual bool CheckCondition() const = 0;

  static Owned<NotificationConditionBase> CreateCondition(const std::string& condition);
  struct Parsed {
    std::string name;
    std::vector<std::string> parameters;
  };
  static Parsed ParseCondition(const std::string& condition);
};

class NotificationConditionEmpty : public NotificationConditionBase {
 public:
  bool CheckCondition() const override { return true; }
};

/// "unpasslevel(3,5)": the player has won fewer than 5 levels in the last 3 days.
class NotificationConditionUnpassLevel : public NotificationConditionBase {
 public:
  void Init(const std::vector<std::string>& parameters) override;
  bool CheckCondition() const override;

 private:
  int _CheckInterval = 0;
  int _MaxPassedLevels = 0;
};

/// "currentlevel(20)": the player has reached level 20.
class NotificationConditionCurrentLevel : public NotificationConditionBase {
 public:
  void Init(const std::vector<std::string>& parameters) override;
  bool CheckCondition() const override;

 private:
  int _level = 0;
};
