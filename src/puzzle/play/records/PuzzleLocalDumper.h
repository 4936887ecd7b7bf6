#pragma once
#include "puzzle/play/records/IPuzzleDumpWorker.h"

class GameClickTesselEvent;
class GameEndEvent;
class GameStartEvent;
namespace Puzzle {
class PuzzleGameInfo;
class UserAction;
}  // namespace Puzzle
namespace engine {
class ZipWriter;
}

/// Writes a numbered record of each level: its heading, the board before every move with that move, and the result.
/// A record that cannot be written ends there, and play goes on.
class PuzzleLocalDumper : public IPuzzleDumpWorker {
 public:
  static constexpr int MAX_RECORD_COUNT = 10000;

  static std::string RecordPath(int number);
  /// 0 before the first.
  static int LastRecord();

  void Start() override;
  void Destroy() override;
  /// Adds a move to the open record, with the board before it.
  void SendOnePackge(const Puzzle::PuzzleGameInfo& info, const Puzzle::UserAction& swap);

 protected:
  virtual void OnGameStart(const GameStartEvent& e);
  virtual void OnClickTessel(const GameClickTesselEvent& e);
  virtual void OnGameEnd(const GameEndEvent& e);
  /// With its one entry begun.
  virtual Shared<ZipWriter> CreateWriter();
  virtual void CloseWriter();

 private:
  class OpenRecord;

  static std::string ChooseRecordFile();

  Shared<OpenRecord> _record;  // the loader's jobs hold it too
};

/// Builds the same record in memory.
class PuzzleBADumper : public PuzzleLocalDumper {
 protected:
  Shared<ZipWriter> CreateWriter() override;
};
