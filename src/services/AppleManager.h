#pragma once

/// Sign in with Apple.
class AppleManager {
 public:
  static bool IsSupported() { return false; }  // TODO: the sign-in service answers.
};
