#include "net/Server.h"

#include "config/ConfManager.h"
#include "engine/Patience.h"
#include "engine/files/SampleServer.h"
#include "engine/files/network/Http.h"
#include "net/GameSetting.h"

ServerTest::ServerTest() = default;
ServerTest::~ServerTest() = default;

void ServerTest::SetUp() {
  AssetsTest::SetUp();
  RestartServer();
  SetReachability(NetworkType::Local);
  GameSetting::Instance()->IsNetworkAvailable = true;
}

void ServerTest::TearDown() {
  _server.reset();
  AssetsTest::TearDown();
  IpConfig::UseServer("");
  SetReachability({});
}

std::string ServerTest::ChangeServerState(const std::string& json) {
  HttpAnswer answer = HttpBlocking({.Url = Address("state"), .Body = Bytes(json.begin(), json.end())});
  EXPECT_EQ(answer.Status, 200) << json;
  return {answer.Body.begin(), answer.Body.end()};
}

void ServerTest::RestartServer() {
  _server.reset();
  _server = std::make_shared<SampleServer>(
      std::vector<std::string>{"--state", folder + "/server.json", "--files", folder + "/out/server"});
  IpConfig::UseServer(Address(""));
}

void ServerTest::InstallKeyValueSheet(const std::string& rows) {
  Write("Resources/Config/KeyValue/KeyValueInfo.csv", "Key,ValueStr\n-,-\n" + rows);
  Install();
  ConfManager::Instance()->RemoveCSVSheet("KeyValueInfo");
}

std::string ServerTest::Address(const std::string& path) const { return _server->Address(path); }

bool ServerTest::WaitFor(const std::function<bool()>& done) {
  return StepUntil(done, [this] { Frames(1, 1e-7); });
}
