#pragma once
#include <string>

namespace engine {

/// Small entries by name that outlive the program. Names and values are any text of any length. A missing entry, or one
/// of another kind, gives the default.
struct Preferences {
  static std::string GetText(const std::string& name, const std::string& absent = "");
  static int GetInt(const std::string& name, int absent = 0);
  static float GetFloat(const std::string& name, float absent = 0);
  static void SetText(const std::string& name, const std::string& value);
  static void SetInt(const std::string& name, int value);
  static void SetFloat(const std::string& name, float value);
  static bool Has(const std::string& name);
  static void Delete(const std::string& name);
  static void DeleteAll();

  /// Something that was stored cannot be read any more. It stays so, over restarts too, until it is set back.
  static bool IsDamaged();
  static void SetDamaged(bool value);

  /// Keeps all changes safe from the end of the process, without waiting for the disk.
  static void FlushNow();
  /// The same, but during a frame only at its end, before its picture shows: so a price and its goods, or a star and
  /// the next level, are kept together or not at all.
  static void FlushWithFrame();
  /// The disk had no room for the last changes, not even what is kept for them. They wait for the next flush.
  static bool IsFull();
  static void BeginFrame();
  static void EndFrame();

  /// Reads the store in the persistent folder, in place of what was there before.
  static void Load();
  /// Writes the whole store anew and waits for the disk: on pause and quit.
  static void Save();
};

}  // namespace engine
