#pragma once
#include "config/CSVAutoTypeVar.h"

/// The settings for records and agents, from a plain file beside the package. None is shipped.
class PuzzleDumperConfig : public TamberUtils::CSVAutoTypeVar<PuzzleDumperConfig> {
 public:
  static constexpr const char* CONFIG_FILE_NAME = "TestConfig.csv";

  /// Before the first look at a setting. Only the first call reads the file.
  static void Load();
  /// Takes the rows up to the first broken one.
  static void Read(const std::string& text);

  // For scripts.
  static inline std::string TestLevelName;
  static inline int RandomSeed = 0;  // the clock's, unless the file has one
  static inline int Speed = 1;
  static inline bool Force99Move = false;

  static inline std::string ServerAddress = "127.0.0.1";
  static inline int ServerPort = 8886;
  static inline bool AutoSimServer = true;  // the built-in agent listens there
  static inline bool DumpLocalLog = false;  // remote play is recorded too

 private:
  static inline bool _loaded = false;
};
