#pragma once
#include "framework/SimpleSingleton.h"

/// Sign in with Apple.
class AppleManager : public SimpleSingleton<AppleManager> {
 public:
  static bool IsSupported() { return false; }  // TODO: the sign-in service answers.
};
