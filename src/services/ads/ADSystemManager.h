#pragma once
#include "framework/SimpleSingleton.h"

/// Advertisements that give a reward.
class ADSystemManager : public SimpleSingleton<ADSystemManager> {
 public:
  void InitADSystemSDK() {}                 // TODO: with the advertisements.
  bool IsCanShowGiftAd() { return false; }  // TODO: with the advertisements.

  bool isInPuzzle = false;
};
