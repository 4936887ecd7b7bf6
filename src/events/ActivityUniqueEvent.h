#pragma once
#include "events/StartLevelComponent.h"
#include "framework/MarlowGameEvent.h"

class LevelQuitTipData;

enum class ActUniEventType {
  Unknown,
  LevelSucc,
  LevelLeave,
  LevelStartCost,
  LevelFail,
  LevelStart,
  PlotAfterPlayedStarting,
  PanelStartLevelComponent,
  PanelLevelQuitTip
};

class ActEventDataBase {
 public:
  virtual ~ActEventDataBase() = default;
};

class ActEventDataLevelSucc : public ActEventDataBase {
 public:
  bool HasCostMove = false;
};

/// A panel before or after a level asks for widgets: each call brings one, by its template below "Prefabs/UI/".
class ActEventDataPrepareStartLevelComponent : public ActEventDataBase {
 public:
  std::string FromScene;
  EStartLevelComponentUsage ComponentUsage = EStartLevelComponentUsage::StartLevel;
  Callback<void(const std::string&, Shared<StartLevelComponentData>)> RaiseAction;
};

/// The same for tips against giving a level up.
class ActEventDataLevelQuitTip : public ActEventDataBase {
 public:
  Callback<void(const std::string&, Shared<LevelQuitTipData>)> RaiseAction;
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
