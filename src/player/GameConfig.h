#pragma once

/// The switches that outlive a run, and what the game server says to every player.
class GameConfig {
 public:
  void InitFromUserData();
  void FetchGameServerGeneralSettings();
};
