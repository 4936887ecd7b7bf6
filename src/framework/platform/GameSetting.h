#pragma once
#include "framework/ABTestIdType.h"
#include "framework/Singleton.h"
#include "player/GameConfig.h"

enum class GameServerType { Release, OutTest, LocalTest, Pellam };
enum class HotUpdateServerType { Release, OpenTest, LocalTest };

/// The switches of the build; their values stand on its object in the first scene.
class GameSetting : public MarlowFramework::Singleton<GameSetting> {
 public:
  static inline GameConfig gameConfig;
  static GameConfig& GetGameConfig() { return gameConfig; }

  bool IsNetworkAvailable = false;  // without it the device counts as offline
  bool EnableTutorial = false;
  bool EnableOpening = false;
  bool EnablePushNotification = true;
  GameServerType GameServer = GameServerType::Release;
  HotUpdateServerType HotUpdateServer = HotUpdateServerType::Release;
  std::vector<ABTestIdType> abTestInfos;
  bool EnableEasyLevel = false;
  bool EnableLoadPatchAssets = true;  // without it only what is built in is shown
  bool EnableEditorLoadPatch = false;

  // What the outside services know this build by.
  std::string AnalyticsHost = "analytics.invalid";
  std::string TraceProductId = "000000";
  std::string TraceProductIdIOS = "000000";
  std::string TraceChannelId = "00000";
  std::string AttributionKey = "0000000000000000000000";

 protected:
  void OnEnabled() override;
};
