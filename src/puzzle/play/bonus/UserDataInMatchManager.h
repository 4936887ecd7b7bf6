#pragma once

/// Tells the home how a level ended, and the offer of more moves how often it was taken.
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
