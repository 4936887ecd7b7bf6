#pragma once
#include "puzzle/play/records/IPuzzleDumpWorker.h"

namespace engine {
class Button;
}

enum class DumpType { NONE, LOCAL, REMOTE, REMOTE_WITH_LOCAL_LOG, BA };

/// Owns the workers that record the level, or that let an agent (a program) play it. A script sets dumpType at
/// "evtLevelCreated" and then calls RecreateWorkers() and StartWork(). If it does that later, the record lacks the
/// start of the level.
class PuzzleDumper : public Component {
 public:
  static constexpr int FrameOrder = -101;  // updated before GameMain, which starts the level

  /// Creates the workers that belong to dumpType, and destroys the old ones.
  void RecreateWorkers();
  void StartWork();

  /// Makes the scene's button "AutoTestButton", if it exists, call StartAutoTest().
  void InitAutoTestButton();
  /// Lets an agent (a program) play the rest of the running level.
  void StartAutoTest();
  /// Adds the worker that lets an agent (a program) play the level. StartWork() starts the worker.
  void InitAutoTest();

  DumpType dumpType = DumpType::NONE;
  // What the built-in agent (the program that plays levels) replays: qrvlLog, or if that is empty, the record with this
  // number.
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
