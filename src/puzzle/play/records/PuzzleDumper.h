#pragma once
#include "puzzle/play/records/IPuzzleDumpWorker.h"

namespace engine {
class Button;
}

enum class DumpType { NONE, LOCAL, REMOTE, REMOTE_WITH_LOCAL_LOG, BA };

/// Holds what records the puzzle scene's level or plays it from outside. A script sets dumpType at "evtLevelCreated"
/// and calls ChooseWorkers and StartWork: any later, and a record misses the start.
class PuzzleDumper : public Component {
 public:
  static constexpr int FrameOrder = -101;  // before the level begins

  /// In place of those that it has.
  void ChooseWorkers();
  void StartWork();

  void InitAutoTestButton();
  /// Hands the running level to an agent.
  void StartAutoTest();
  void InitAutoTest();

  DumpType dumpType = DumpType::NONE;
  // What the built-in agent replays; the text goes first.
  int localDumpLogIndex = -1;
  std::string qrvlLog;

 protected:
  void OnFirstFrame() override;
  void OnDestroyed() override;

 private:
  void DestroyWorkers();

  std::vector<std::unique_ptr<IPuzzleDumpWorker>> _workers;
  Ref<Button> _autoTestButton;
};
