#pragma once

class ActivityBase;

/// Conditions to which a live event can react when the player enters the home scene. They are bit flags.
enum class PlotCondition {
  None = 0,
  InOpenPeriodWithoutStartPlot = 1,
  HasSplitPackReady = 2,
  Option3 = 4,
  Option4 = 8,
  Option5 = 16,
  Option6 = 32,
  Option7 = 64,
  Option8 = 128
};
constexpr PlotCondition operator|(PlotCondition a, PlotCondition b) {
  return static_cast<PlotCondition>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr PlotCondition operator&(PlotCondition a, PlotCondition b) {
  return static_cast<PlotCondition>(static_cast<int>(a) & static_cast<int>(b));
}

struct PlotBranch {
  Callback<bool(PlotCondition)> CheckFunc;  // gets all raised conditions; true: this branch runs
  std::string HandlerLuaAction;             // id of the operations that then change the home scene
};

/// Changes the home scene for a live event. Each possible change is a branch with a condition. Only the first branch
/// whose condition is met runs. After that, no branch runs until ClearConditions() is called.
class PlotHandler : public Tracked {
 public:
  explicit PlotHandler(std::vector<PlotBranch> plotBranches) : _plotBranches(std::move(plotBranches)) {}

  void ClearConditions();
  /// Stores the condition. Nothing changes until CheckBranch() is called.
  void RaiseCondition(PlotCondition condition);
  /// `condition` can combine several flags. Returns true if at least one of them was raised.
  bool HasCondition(PlotCondition condition) const;
  /// Runs the first branch whose condition is met, unless a branch has already run.
  void CheckBranch();
  /// Changes the home scene as the rows of QuestOperationInfo with this id say.
  static void CallLuaAction(const std::string& operationId);

 private:
  std::vector<PlotBranch> _plotBranches;
  bool _hasCalled = false;
  PlotCondition _plotCheckedConditions = PlotCondition::None;
};

/// Interface for live events with a PlotHandler.
class IPlotHandler {
 public:
  virtual ~IPlotHandler() = default;
  /// May return null: then the event doesn't change the home scene.
  virtual Ref<PlotHandler> GetPlotHandler() const = 0;
};

/// Helper functions for live events with a PlotHandler. They do nothing for other events.
class PlotHandlerEx {
 public:
  static Ref<IPlotHandler> AsIPlotHandler(Ref<ActivityBase> activity);
  static void ClearPlotConditions(Ref<IPlotHandler> activity);
  static void RaisePlotCondition(Ref<IPlotHandler> activity, PlotCondition condition);
  /// Raises no condition, but runs a branch if the conditions so far are sufficient.
  static void RaiseStaticPlotCondition(Ref<IPlotHandler> activity, const std::string& activityId);
  /// Applies the changes of all open events again. Call this after the home scene was rebuilt while the player was in
  /// it.
  static void ReapplyHomeChanges();
};
