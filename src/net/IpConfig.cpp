#include "net/IpConfig.h"

#include "config/ConfManager.h"
#include "config/sheets/KeyValueInfoSheet.h"
#include "engine/files/text/Text.h"
#include "framework/utilities/FakeUserSetting.h"
#include "net/GameSetting.h"

namespace {

std::string FromSheet(const std::string& key) {
  return ConfManager::Instance()->LoadKeyValueInfoSheet()->GetString(key).value_or("");
}

}  // namespace

std::string IpConfig::CombineUrl(const std::string& opName, bool isPayMethod) {
  if (!_server.empty()) return _server + opName;
  if (Ref<FakeUserSetting> fake = FakeUserSetting::Instance(); fake->Enabled())
    return (isPayMethod ? fake->PayServer() : fake->GameServer()) + opName;
  switch (GameSetting::Instance()->GameServer) {
    case GameServerType::OutTest:
      return (isPayMethod ? OUT_TEST_SERVER_ADDRESS_PAY : OUT_TEST_SERVER_ADDRESS_GAME) + opName;
    case GameServerType::LocalTest:
      return LOCAL_TEST_SERVER_ADDRESS_GAME + opName;
    case GameServerType::Pellam:
      return PELLAM_TEST_SERVER_ADDRESS_GAME + opName;
    default:
      return (isPayMethod ? RELEASE_SERVER_ADDRESS_PAY() : RELEASE_SERVER_ADDRESS_GAME()) + opName;
  }
}

std::string IpConfig::GetRequestRoutine(const std::string& questName) {
  for (const std::string& end : RequestEnds)
    if (questName.ends_with(end)) return ToLower(questName.substr(0, questName.size() - end.size()));
  return ToLower(questName);
}

void IpConfig::UseServer(const std::string& address) {
  _server = address.empty() || address.ends_with('/') ? address : address + "/";
}

std::string IpConfig::RELEASE_SERVER_ADDRESS_GAME() { return FromSheet("ReleaseGameServerAddress"); }

std::string IpConfig::RELEASE_SERVER_ADDRESS_PAY() { return FromSheet("ReleasePayServerAddress"); }

std::string IpConfig::RELEASE_CDN_ROOT() { return FromSheet("ReleaseCDNRoot"); }

std::string IpConfig::CDN_ROOT() { return _server.empty() ? RELEASE_CDN_ROOT() : _server + "files/"; }
