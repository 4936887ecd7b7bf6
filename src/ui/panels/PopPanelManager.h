#pragma once
#include "framework/MarlowGameEvent.h"
#include "framework/SimpleSingleton.h"

class ShowNextPanel : public MarlowFramework::MarlowGameEvent {};

/// Lets the panels that greet the player at home come one at a time.
class PopPanelManager : public SimpleSingleton<PopPanelManager> {
 public:
  /// True when it has opened a panel; whoever ends that one calls ShowNextPanel. It has waited for its turn: who waits
  /// again in it never greets a player who always goes on. Made of object and operation, for a closure equals no other
  /// one.
  using Check = Callback<bool()>;

  /// As he comes home, and as he comes back to it on another day: whatever is due greets him, from the first on. Waits
  /// for its turn, and does nothing away from home.
  void Greet();

  void Reset();
  /// One that waits already keeps its place.
  void AddShowPanelFunc(Check check);
  void AddRangeShowPanelFunc(const std::vector<Check>& checks);
  void AddEnterConstructShowPanels();
  /// As soon as nobody has the player's attention, runs the checks, each once, until one opens something.
  void ShowNextPanel();
  /// The same, with this one before all others: what it has to show could not come in its own turn.
  void ShowFirst(Check check);

 private:
  static Check QuestCheck();
  bool CheckUpdateReward();
  void OpenNext();

  std::vector<Check> _showPanels;
  int _asked = 0;  // for the next one; only the last request counts
};
