#pragma once
#include "config/CSVAutoTypeVar.h"

/// Settings for recording levels, and for agents that play levels. They are read from an optional file in the folder
/// above the game's data. Releases don't contain that file.
class PuzzleDumperConfig : public TamberUtils::CSVAutoTypeVar<PuzzleDumperConfig> {
 public:
  static constexpr const char* CONFIG_FILE_NAME = "TestConfig.csv";

  /// Reads the file. Call this before using a setting. Further calls do nothing.
  static void Load();
  /// Applies the rows of a CSV text, up to the first one that can't be parsed.
  static void Read(const std::string& text);

  // Only used by scripts.
  static inline std::string TestLevelName;
  static inline int RandomSeed = 0;  // taken from the clock, unless the settings file contains a value
  static inline int Speed = 1;
  static inline bool Force99Move = false;

  static inline std::string ServerAddress = "127.0.0.1";
  static inline int ServerPort = 8886;
  static inline bool AutoSimServer = true;  // start the program that plays levels, at ServerAddress
  static inline bool DumpLocalLog = false;  // also record levels that a program plays

 private:
  static inline bool _loaded = false;
};
