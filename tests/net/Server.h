#pragma once
#include "content/Assets.h"
#include "net/NetworkManager.h"

class SampleServer;

/// The game online, with a fresh sample server as its only one.
class ServerTest : public AssetsTest {
 protected:
  ServerTest();
  ~ServerTest() override;
  void SetUp() override;
  void TearDown() override;

  /// Changes what the server knows and which faults it shows; gives all that it knows.
  std::string Steer(const std::string& json);
  /// With the players that it has kept in its file.
  void RestartServer();
  /// Installs a key-value sheet with these rows.
  void ShipValues(const std::string& rows);
  std::string Address(const std::string& path) const;
  /// Steps frames in which hardly any game time passes, so nothing times out.
  bool WaitFor(const std::function<bool()>& done);

  /// None when it fails.
  template <class Answer, class Question>
  std::optional<Answer> Ask(const char* operation, const Question& question) {
    std::optional<Answer> answer;
    bool came = false;
    NetworkManager::Instance()->PostMessage(question, operation, [&](PostResponseType type, const Bytes& data) {
      answer = ReadAnswer<Answer>(type, data);
      came = true;
    });
    EXPECT_TRUE(WaitFor([&] { return came; })) << operation;
    return answer;
  }

 private:
  std::shared_ptr<SampleServer> _server;
};
