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

/// Writes a numbered record of each level: a heading, the board before each move together with that move, and the
/// result. If writing fails, the record ends there and the level goes on.
class PuzzleLocalDumper : public IPuzzleDumpWorker {
 public:
  static constexpr int MAX_RECORD_COUNT = 10000;

  static std::string RecordPath(int number);
  /// Returns the number of the last record, or 0 if there is none.
  static int LastRecordNumber();

  void Start() override;
  void Destroy() override;
  /// Adds a move to the record that is being written. `info` is the board before that move.
  void SendOnePackge(const Puzzle::PuzzleGameInfo& info, const Puzzle::UserAction& swap);

 protected:
  virtual void OnGameStart(const GameStartEvent& e);
  /// Adds the player's move, and the board before that move, to the record.
  virtual void OnClickTessel(const GameClickTesselEvent& e);
  virtual void OnGameEnd(const GameEndEvent& e);
  /// Returns a zip writer that has already opened its only entry.
  virtual Shared<ZipWriter> CreateWriter();
  virtual void CloseWriter();

 private:
  class OpenRecord;

  /// Chooses and stores the number of the next record, and returns the path of its file.
  static std::string ChooseRecordFile();

  Shared<OpenRecord> _record;  // shared with the background jobs that write it
};

/// Builds the record of a level in memory instead of a file.
class PuzzleBADumper : public PuzzleLocalDumper {
 protected:
  Shared<ZipWriter> CreateWriter() override;
};
