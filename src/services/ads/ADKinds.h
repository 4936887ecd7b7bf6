#pragma once

namespace Tessel::Advertisement {

/// Where a video is offered. ADKinds.cpp tells what each has of its own.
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

/// What each kind of video has of its own, and the making of what brings them.
class ADHelper {
 public:
  /// None for a network that this edition does not have.
  static std::unique_ptr<IADSystem> CreateADSystem(E_ADSystemType type);

  /// The name of the placement; several kinds share one.
  static std::string GetAdUnitId(E_ADType type);
  static std::string GetDefaultConfigJsonFileName(E_ADType type);
  /// Watched today.
  static int GetAdLookTimes(E_ADType type);
  /// The seconds until the next one.
  static float GetAdCoolTime(E_ADType type);
  /// One was watched, and the next has to wait for so many seconds.
  static void Book(E_ADType type, int pause);
  static void ForgetToday();
  /// Draws a bonus from the group; empty when that is unknown.
  static std::string GetBonusGroupSelect(const std::string& bonusGroupId);
};

}  // namespace Tessel::Advertisement
