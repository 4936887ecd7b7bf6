#pragma once
#include "framework/MarlowGameEvent.h"
#include "framework/SimpleSingleton.h"

class ShowNextPanel : public MarlowFramework::MarlowGameEvent {};

/// What greets the player at home comes one at a time, in its order and each as soon as nobody has his attention:
/// behind a scene, and before he can press anything else. Whoever closes one need not hand over.
class PopPanelManager : public SimpleSingleton<PopPanelManager> {
 public:
  /// True when it has opened a panel. Made of object and operation, for a closure equals no other one.
  using Check = Callback<bool()>;
  /// The same, but when its turn comes all others go first.
  static Check Last(Check check);

  /// As he comes home, and as he comes back to it on another day: whatever is due, from the first on. What comes
  /// afterwards covers nobody, and is not covered. Does nothing away from home.
  void Greet(Callback<void()> afterwards = {});

  void Reset();
  /// One that waits already keeps its place.
  void AddShowPanelFunc(Check check);
  void AddRangeShowPanelFunc(const std::vector<Check>& checks);
  void AddEnterConstructShowPanels();
  /// As soon as he is free, runs the checks, each once, until one opens something.
  void ShowNextPanel();
  /// The same, with this one before all others: what it has to show could not come in its own turn.
  void ShowFirst(Check check);

 private:
  static Check QuestCheck();
  bool CheckUpdateReward();
  void OpenNext();

  std::vector<Check> _showPanels;
  Callback<void()> _afterwards;
  bool _goesOn = false;
};
