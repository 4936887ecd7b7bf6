#pragma once
#include "framework/MarlowGameEvent.h"
#include "framework/SimpleSingleton.h"

class ShowNextPanel : public MarlowFramework::MarlowGameEvent {};

/// Lets the panels that greet the player at home come one at a time.
class PopPanelManager : public SimpleSingleton<PopPanelManager> {
 public:
  /// True when it has opened a panel; whoever ends that one calls ShowNextPanel. Made of object and operation, for a
  /// closure equals no other one.
  using Check = Callback<bool()>;

  void Reset();
  /// One that waits already keeps its place.
  void AddShowPanelFunc(Check check);
  void AddRangeShowPanelFunc(const std::vector<Check>& checks);
  void AddEnterConstructShowPanels();
  /// Runs the checks, each once, until one opens something.
  void ShowNextPanel();
  bool HasBegun() const { return _hasBegun; }
  /// One that comes without the queue, such as that after a live event's scene.
  void CountWindow() { ++_windows; }
  /// Three since he came home: offers and the news of live events come another time.
  bool HasShownEnough() const { return _windows >= 3; }
  /// Letters with news leave the third place to the daily gift, which cannot wait.
  bool HasRoomForNews() const { return _windows < 2; }

 private:
  static Check QuestCheck();
  void DropOffers();
  bool CheckUpdateReward();

  std::vector<Check> _showPanels;
  int _windows = 0;  // since he came home
  bool _hasBegun = false;
};
