#pragma once
#include "framework/MarlowGameEvent.h"

// TODO: and the kinds that panels raise, once there are live events.
enum class ActUniEventType { LevelSucc = 1, LevelLeave, LevelStartCost, LevelFail, LevelStart };

class ActEventDataBase {
 public:
  virtual ~ActEventDataBase() = default;
};

class ActEventDataLevelSucc : public ActEventDataBase {
 public:
  bool HasCostMove = false;
};

/// What live events hear of a level.
class ActivityUniqueEvent : public MarlowFramework::MarlowGameEvent {
 public:
  ActivityUniqueEvent(ActUniEventType type, std::string actId, Shared<ActEventDataBase> extraData = nullptr)
      : Type(type), ActId(std::move(actId)), ExtraData(std::move(extraData)) {}

  ActUniEventType Type;
  std::string ActId;  // of the one that the level came from; empty on the main line
  Shared<ActEventDataBase> ExtraData;
};
