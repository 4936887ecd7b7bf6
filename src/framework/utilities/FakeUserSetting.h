#pragma once
#include "framework/SimpleSingleton.h"

/// Lets a tester play as another player: replaces the ids that the device sends and the addresses of the servers.
/// Stored on the device.
class FakeUserSetting : public SimpleSingleton<FakeUserSetting> {
 public:
  /// Requests that change nothing on the server. Only these are sent while a tester plays as another player.
  static inline const std::vector<std::string> NetOpWhiteList = {"fetchMail", "getGeneralsettings", "fetchUserData",
                                                                 "checkgameversion"};

  void Init() override;
  /// Deletes the stored settings. The current values stay until the game is closed.
  void Clear();

  PROPERTY const std::string& GameServer() const { return _gameServer; }
  void SetGameServer(const std::string& value);
  PROPERTY const std::string& PayServer() const { return _payServer; }
  void SetPayServer(const std::string& value);
  PROPERTY const std::string& DeviceId() const { return _deviceId; }
  void SetDeviceId(const std::string& value);
  /// Returns the login id. An empty login id is first set to the device id.
  PROPERTY const std::string& LoginId();
  void SetLoginId(const std::string& value);
  PROPERTY bool Enabled() const { return _enabled; }
  void SetEnabled(bool value);

 private:
  std::string _gameServer, _payServer, _loginId, _deviceId;
  bool _enabled = false;
};
