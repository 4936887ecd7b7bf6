#pragma once
#include "events/StartLevelComponent.h"
#include "framework/MarlowGameEvent.h"

class LevelQuitTipData;

enum class ActUniEventType {
  Unknown,
  LevelSucc,
  LevelLeave,
  LevelStartCost,  // the first move was made
  LevelFail,       // the level was lost or left after the first move
  LevelStart,
  PlotAfterPlayedStarting,
  PanelStartLevelComponent,
  PanelLevelQuitTip
};

/// Base class for additional data of an ActivityUniqueEvent.
class ActEventDataBase {
 public:
  virtual ~ActEventDataBase() = default;
  /// Returns a text for logs.
  virtual std::string ToReadableMsg() const = 0;
};

class ActEventDataLevelSucc : public ActEventDataBase {
 public:
  std::string ToReadableMsg() const override;

  bool HasCostMove = false;
};

/// Request for widgets, sent to the live events by a panel before or after a level. Each call of RaiseAction adds one
/// widget. Its first argument is the path of the widget's prefab, below "Prefabs/UI/".
class ActEventDataPrepareStartLevelComponent : public ActEventDataBase {
 public:
  std::string ToReadableMsg() const override;

  std::string FromScene;
  EStartLevelComponentUsage ComponentUsage = EStartLevelComponentUsage::StartLevel;
  Callback<void(const std::string&, Shared<StartLevelComponentData>)> RaiseAction;
};

/// Request for tips, sent to the live events when the player is about to quit a level. A tip shows what would be lost.
/// Each call of RaiseAction adds one tip. Its first argument is the path of the tip's prefab.
class ActEventDataLevelQuitTip : public ActEventDataBase {
 public:
  std::string ToReadableMsg() const override;

  Callback<void(const std::string&, Shared<LevelQuitTipData>)> RaiseAction;
};

/// Tells live events what happens in a level, and lets panels ask them for widgets.
class ActivityUniqueEvent : public MarlowFramework::MarlowGameEvent {
 public:
  ActivityUniqueEvent() = default;
  ActivityUniqueEvent(ActUniEventType type, std::string actId, Shared<ActEventDataBase> extraData = nullptr)
      : Type(type), ActId(std::move(actId)), ExtraData(std::move(extraData)) {}

  ActUniEventType Type = ActUniEventType::Unknown;
  std::string ActId;  // the live event that the level belongs to; empty: a main level
  Shared<ActEventDataBase> ExtraData;
};
