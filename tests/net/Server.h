#pragma once
#include "content/Assets.h"
#include "net/NetworkManager.h"

class SampleServer;

/// Tests of the game with a network. A new sample server replaces all servers of the game.
class ServerTest : public AssetsTest {
 protected:
  ServerTest();
  ~ServerTest() override;
  void SetUp() override;
  void TearDown() override;

  /// Changes the server's state, which includes the faults that it simulates. Returns the whole state as JSON.
  std::string ChangeServerState(const std::string& json);
  /// Restarts the server. It reads its state from the file that it has written.
  void RestartServer();
  /// Installs a key-value sheet with these rows.
  void InstallKeyValueSheet(const std::string& rows);
  std::string Address(const std::string& path) const;
  /// Runs frames until `done` returns true. Returns false after 30 seconds. Hardly any game time passes, so no request
  /// times out.
  bool WaitFor(const std::function<bool()>& done);

  /// Sends a request, and waits for the answer. Returns nullopt if the request fails.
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
