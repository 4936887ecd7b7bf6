#pragma once

class ActivityBase;

/// What a live event may react to when the player comes home. Values are bits.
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
  Callback<bool(PlotCondition)> CheckFunc;  // of all that are raised
  std::string HandlerLuaAction;             // the id of the operations that then change the home
};

/// Changes the home for a live event, at most once an entry: the first branch that accepts the raised conditions runs.
class PlotHandler : public Tracked {
 public:
  explicit PlotHandler(std::vector<PlotBranch> plotBranches) : _plotBranches(std::move(plotBranches)) {}

  void ClearConditions();
  void RaiseCondition(PlotCondition condition);
  /// Any of these.
  bool HasCondition(PlotCondition condition) const;
  void CheckBranch();
  static void CallLuaAction(const std::string& operationId);

 private:
  std::vector<PlotBranch> _plotBranches;
  bool _hasCalled = false;
  PlotCondition _plotCheckedConditions = PlotCondition::None;
};

/// A live event that has such branches.
class IPlotHandler {
 public:
  virtual ~IPlotHandler() = default;
  /// May be none.
  virtual Ref<PlotHandler> GetPlotHandler() const = 0;
};

/// They pass over an event without branches.
class PlotHandlerEx {
 public:
  static Ref<IPlotHandler> AsIPlotHandler(Ref<ActivityBase> activity);
  static void ClearPlotConditions(Ref<IPlotHandler> activity);
  static void RaisePlotCondition(Ref<IPlotHandler> activity, PlotCondition condition);
  static void RaiseStaticPlotCondition(Ref<IPlotHandler> activity, const std::string& activityId);
  /// For a home that was built anew under the player's eyes: it has lost what open events had changed in it.
  static void ChangeHomeAgain();
};
