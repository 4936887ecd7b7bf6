#pragma once
#include "player/PlayerType.h"

class GameStartEvent;

/// When which pack was offered and bought on this device, and what the rules for packs ask about the player. A type is
/// that of the shop sheet; a time that is not known is -1.
class UserInfoForPack : public Tracked {
 public:
  static constexpr int HOUR_TO_SECOND = 3600;

  void Init();
  PROPERTY int currentLevel() const;
  PlayerType playerType = PlayerType::NONE_PAYER;
  int loginTime = 0;        // of this run
  int levelTriedCount = 0;  // since then
  /// What the device spoke at the first question.
  std::string GetPlayerLanguage();
  std::string GetCountryCode();

  void OnShowPack(const std::string& productID);
  void UpdatePackShow(const std::string& productID, int time);
  void OnPaySuccess(const std::string& productID);
  /// Ends the running offer of the product's type.
  void UpdateBuyTime(const std::string& productID, int time);

  bool HasTriggerd() const;
  bool HasTriggerd(int type) const;
  bool IfHasBoughtPack() const;
  int GetBoughtTime() const;
  /// Since a pack of this type was last shown.
  bool IsBought(int type) const;
  int GetLastShowTime(int type) const;
  int GetLastShowEndTime(int type) const;
  std::string GetLastShowPack(int type) const;
  int GetLastShowPackType() const;

  /// Once the clock was set back: what was noted under the wrong time counts from now, and no sale outlasts its sheet.
  void TrimTimes();

  void RefreshPurchaseData();
  void LoadPackShowInfo();
  void SavePackShowInfo();

 private:
  void OnPlayLevel(const GameStartEvent& e);

  // By the type as text.
  Table<std::string, int> _lastShowPackTime;
  Table<std::string, int> _lastShowPackEndTime;
  Table<std::string, std::string> _lastShowPackName;
  Table<std::string, int> _boughtTimes;
  int _lastShowPackType = -1;
  int _lastBoughtPackTime = -1;
  std::string _playerLanguage;
  std::string _countryCode;
};
