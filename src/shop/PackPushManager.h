#pragma once
#include "framework/SimpleSingleton.h"

class PackPushConfigData;

/// Offers one pack a run of the program: its panel opens once, and its icon waits at home while the sale lasts. The
/// script events "evtShowPackIcon" and "evtHidePackIcon" carry its "ProductID".
class PackPushManager : public SimpleSingleton<PackPushManager> {
 public:
  /// Without it nothing is offered. The scripts set it, then call InitPackPushManager.
  PROPERTY bool Enable() const;
  void SetEnable(bool value);
  /// Empty until one was offered. It stays when the sale has ended.
  std::string ShowedPack;

  void InitPackPushManager();
  void OnPaySuccess(const std::string& productID);
  /// The pop-up check. True when a panel has opened.
  bool CheckAndShowPack();
  /// True when its panel has opened.
  bool ShowPack(const std::string& packName, bool isCheatShow);
  /// What is left of the sale: whole days ("2d"), or the clock's digits.
  std::string FormatLifeRecTime() const;
  int64_t GetTimeLeft() const;
  void Tick();
  void InitPackDebugTool();
};
