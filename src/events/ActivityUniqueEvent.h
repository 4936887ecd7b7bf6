#pragma once
#include "events/StartLevelComponent.h"
#include "framework/MarlowGameEvent.h"

class LevelQuitTipData;

enum class ActUniEventType {
  Unknown,
  LevelSucc,
  LevelLeave,
  LevelStartCost,  // the first move was made
  LevelFail,       // only after a move
  LevelStart,
  PlotAfterPlayedStarting,
  PanelStartLevelComponent,
  PanelLevelQuitTip
};

/// What an event carries beyond its type.
class ActEventDataBase {
 public:
  virtual ~ActEventDataBase() = default;
  /// For logs.
  virtual std::string ToReadableMsg() const = 0;
};

class ActEventDataLevelSucc : public ActEventDataBase {
 public:
  std::string ToReadableMsg() const override;

  bool HasCostMove = false;
};

/// A panel before or after a level asks for widgets: each call brings one, by its template below "Prefabs/UI/".
class ActEventDataPrepareStartLevelComponent : public ActEventDataBase {
 public:
  std::string ToReadableMsg() const override;

  std::string FromScene;
  EStartLevelComponentUsage ComponentUsage = EStartLevelComponentUsage::StartLevel;
  Callback<void(const std::string&, Shared<StartLevelComponentData>)> RaiseAction;
};

/// The same for tips against giving a level up.
class ActEventDataLevelQuitTip : public ActEventDataBase {
 public:
  std::string ToReadableMsg() const override;

  Callback<void(const std::string&, Shared<LevelQuitTipData>)> RaiseAction;
};

/// What live events hear of a level.
class ActivityUniqueEvent : public MarlowFramework::MarlowGameEvent {
 public:
  ActivityUniqueEvent() = default;
  ActivityUniqueEvent(ActUniEventType type, std::string actId, Shared<ActEventDataBase> extraData = nullptr)
      : Type(type), ActId(std::move(actId)), ExtraData(std::move(extraData)) {}

  ActUniEventType Type = ActUniEventType::Unknown;
  std::string ActId;  // of the one that the level came from; empty on the main line
  Shared<ActEventDataBase> ExtraData;
};
