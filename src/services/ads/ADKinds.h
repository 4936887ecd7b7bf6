#pragma once

namespace Tessel::Advertisement {

/// The places in the game where a rewarded video is offered. ADKinds.cpp contains the settings of each of them.
enum class E_ADType {
  None,
  DailyRewards,
  FreeCoins_Main,
  FreeCoins_Quest,
  LifeReward,
  RandomGifts_Main,
  RandomGifts_Puzzle,
  FreeMoves,
  AddMoves,
  LifeRewardSublineConstruct,
  FreeMovesSublineConstruct,
  AddMovesSublineConstruct
};

enum class E_ADSystemType { UpltvADSDK, MoPubADSDK, TapsellPlus };

class IADSystem;

/// Settings of each kind of rewarded video. Also creates the ad networks.
class ADHelper {
 public:
  /// Returns null if this edition of the game doesn't contain the ad network.
  static std::unique_ptr<IADSystem> CreateADSystem(E_ADSystemType type);

  /// Returns the name of the ad placement. Several kinds can share one placement.
  static std::string GetAdUnitId(E_ADType type);
  static std::string GetDefaultConfigJsonFileName(E_ADType type);
  /// Returns how many videos the player has watched today.
  static int GetAdLookTimes(E_ADType type);
  /// Returns the seconds until the next video is available.
  static float GetAdCoolTime(E_ADType type);
  /// Counts a video that was watched. The next one is available after `pause` seconds.
  static void CountVideoAndStartCooldown(E_ADType type, int pause);
  static void ResetTodayCounts();
  /// Returns a random bonus of the group, or an empty text if the group is unknown.
  static std::string GetBonusGroupSelect(const std::string& bonusGroupId);
};

}  // namespace Tessel::Advertisement
