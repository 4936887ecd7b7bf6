#pragma once

/// Stores the result of a level for the home scene, and counts how often the player has accepted the offer of more
/// moves.
class UserDataInMatchManager {
 public:
  static void ModifyDataWhileSuccess();
  static void ModifyDataWhileFail();
  static void RecordDataWhileAddMove();
  static void ResetMoreMovePanelIndex();

 private:
  static void RecordSuccessDataToConstruct();
  static void RecordFailDataToConstruct();
};
