#pragma once
#include "framework/SimpleSingleton.h"

/// Lets a tester play as another player: whom this device says it is, and which servers it asks. Kept on the device.
class FakeUserSetting : public SimpleSingleton<FakeUserSetting> {
 public:
  /// The operations that change nothing on the server.
  static inline const std::vector<std::string> NetOpWhiteList = {"fetchMail", "getGeneralsettings", "fetchUserData",
                                                                 "checkgameversion"};

  void Init() override;
  /// Forgets what is stored; what was read stays for the rest of the run.
  void Clear();

  PROPERTY const std::string& GameServer() const { return _gameServer; }
  void SetGameServer(const std::string& value);
  PROPERTY const std::string& PayServer() const { return _payServer; }
  void SetPayServer(const std::string& value);
  PROPERTY const std::string& DeviceId() const { return _deviceId; }
  void SetDeviceId(const std::string& value);
  /// An empty one becomes the device id.
  PROPERTY const std::string& LoginId();
  void SetLoginId(const std::string& value);
  PROPERTY bool Enabled() const { return _enabled; }
  void SetEnabled(bool value);

 private:
  std::string _gameServer, _payServer, _loginId, _deviceId;
  bool _enabled = false;
};
