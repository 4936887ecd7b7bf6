#pragma once

/// Stores the result of a level for the home scene, and counts how often the player has accepted the offer of more
/// moves.
class UserDataInMatchManager {
 public:
  static void ModifyDataWhileSuccess();
  static void ModifyDataWhileFail();
  /// Adds 1 to the number of accepted offers of more moves.
  static void RecordDataWhileAddMove();
  /// Sets the number of accepted offers of more moves to 0.
  static void ResetMoreMovePanelIndex();

 private:
  static void RecordSuccessDataToConstruct();
  static void RecordFailDataToConstruct();
};
