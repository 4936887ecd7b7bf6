#pragma once
#include "framework/SimpleSingleton.h"

// TODO: shows rewarded ads.
class ADSystemManager : public SimpleSingleton<ADSystemManager> {
 public:
  bool isInPuzzle = false;
};
