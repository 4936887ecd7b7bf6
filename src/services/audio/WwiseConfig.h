#pragma once

/// The names that the game and its sound project agree on.
class WwiseConfig {
 public:
  enum class BankName {
    Global,
    Main,
    Match,
    Lobby,
    Livingroom,
    Kitchen,
    Lounge,
    Garden,
    Gym,
    HawaiiTrip,
    Rocket,
    SafeBox,
    HawaiiTrip_02,
    Count
  };

  /// The package of each bank; empty for the one that is installed with the game.
  PROPERTY static const Table<BankName, std::string>& PackageInRemote();
  /// By the number of a WwiseAudioManager::EventType. Not every type has an event.
  PROPERTY static const Table<int, std::string>& TypeToEventName();

  // For live events, whose banks are loaded while they live.
  static void TryLoadIt(BankName bank);
  static void TryUnLoadIt(BankName bank);
};
