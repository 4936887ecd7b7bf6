#pragma once
#include <string>

namespace engine {

/// Small named values that are stored on the device. Names and texts can have any content and length. The getters
/// return `defaultValue` if the entry is missing or has another type.
struct Preferences {
  static std::string GetText(const std::string& name, const std::string& defaultValue = "");
  static int GetInt(const std::string& name, int defaultValue = 0);
  static float GetFloat(const std::string& name, float defaultValue = 0);
  static void SetText(const std::string& name, const std::string& value);
  static void SetInt(const std::string& name, int value);
  static void SetFloat(const std::string& name, float value);
  static bool Has(const std::string& name);
  static void Delete(const std::string& name);
  static void DeleteAll();

  /// Returns true if a part of the stored entries can't be read any more. This stays true, also after restarts, until
  /// SetDamaged(false) is called.
  static bool IsDamaged();
  static void SetDamaged(bool value);

  /// Writes all changes, but doesn't wait for the disk. After this call, the changes are not lost if the game is
  /// killed. After a power failure, the last ones can be missing.
  static void FlushNow();
  /// Writes all changes at the end of the frame, before its picture is shown. So changes that belong together, such as
  /// a payment and the bought item, are stored together or not at all. Outside of a frame, writes the changes
  /// immediately.
  static void FlushAtFrameEnd();
  /// Returns true if the last changes couldn't be written because the disk is full, including the reserved space. The
  /// next flush tries again.
  static bool IsDiskFull();
  /// From this call until EndFrame(), FlushAtFrameEnd() delays the writing.
  static void BeginFrame();
  static void EndFrame();

  /// Reads the entries from the persistent folder. They replace all entries in memory.
  static void Load();
  /// Writes all entries to a new file and waits for the disk. Called when the game is paused or quits.
  static void Save();
};

}  // namespace engine
