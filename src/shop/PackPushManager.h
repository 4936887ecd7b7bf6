#pragma once
#include "framework/SimpleSingleton.h"

class PackPushConfigData;
class UserInfoForPack;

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

 private:
  using Rule = Shared<const PackPushConfigData>;
  using Rules = std::vector<Rule>;

  bool ShowPackFromData();
  bool ShowNewPack();
  void ShowIconAgain();
  bool IsPackShowEnd(int packType) const;
  Rule CheckPackConfig(int packType) const;
  static bool CheckPlayerStatus(const PackPushConfigData& rule);
  static bool CheckPackTimeAndRegion(const PackPushConfigData& rule);
  static bool CheckReappearTime(const PackPushConfigData& rule);
  /// Empty when the rule has none to offer.
  static std::string SelectPack(const PackPushConfigData& rule);
  void ShowPackIcon() const;
  void HidePackIcon() const;

  bool _enable = false;
  int _packExpireTime = -1;  // when the icon goes
  bool _isFirstEntry = true;
  Table<int, Rules> _rules;  // by pack type, in file order
  std::vector<int> _types;   // the highest first
};
