#pragma once

/// The version of the game that has written a save. What this one does not know in it is gone by now when the save is
/// older, and came with an update that is missing here when it is newer.
struct SaveVersion {
  /// Of the save on this device. Empty while that isn't known.
  static std::string OfThisDevice();
  /// With the player's place in the story, not with each save: one that cannot be played here stays what it is.
  static void Note(const std::string& version);
  /// A newer one stays noted, for what it has brought is still in the save.
  static void NoteThisOne();
  /// This version has all that such a save can hold, but for what was taken out since.
  static bool IsHeldHere(const std::string& version);
  /// An update has come since.
  static bool IsEarlier(const std::string& version);
  /// The update is still to come here.
  static bool IsNewer(const std::string& version);
  /// Or of an update of it, which needs no store.
  static bool IsOfThisProgram(const std::string& version);
};
