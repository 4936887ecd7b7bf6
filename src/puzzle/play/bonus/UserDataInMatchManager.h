#pragma once

/// Keeps the streaks, and tells the home how a level ended.
class UserDataInMatchManager {
 public:
  // TODO: count the streaks and fill the result for the home.
  static void ModifyDataWhileSuccess() {}
  static void ModifyDataWhileFail() {}
};
