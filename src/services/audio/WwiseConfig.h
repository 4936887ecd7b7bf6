#pragma once

/// Names that must be the same in the game and in its sound project.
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

  /// Returns the name of the package that contains each bank. It is empty if the bank is installed with the game.
  PROPERTY static const Table<BankName, std::string>& PackageInRemote();
  /// Returns the names of the sound events. The keys are the numbers of WwiseAudioManager::EventType. Some types have
  /// no sound event.
  PROPERTY static const Table<int, std::string>& TypeToEventName();

  // For live events: their banks are only loaded while the event is running.
  static void TryLoadIt(BankName bank);
  /// Unloads the bank, even if it was loaded more than once or its sounds are still playing.
  static void TryUnLoadIt(BankName bank);
};
