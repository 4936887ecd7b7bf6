#include "puzzle/play/records/PuzzleDumperClient.h"

#include "PuzzleDumpInfo.pb.h"
#include "engine/files/network/Messages.h"
#include "engine/files/network/Sockets.h"
#include "puzzle/play/records/DumpTCPUtils.h"
#include "puzzle/play/records/PuzzleDumperConfig.h"

namespace {
constexpr std::chrono::milliseconds FlushTimeout(100);
}

PuzzleDumperClient::~PuzzleDumperClient() { Stop(); }

void PuzzleDumperClient::SetObserver(Callback<void(const Puzzle::ActionCommand&)> observer) {
  _callback.Add(std::move(observer));
}

void PuzzleDumperClient::Start() {
  PuzzleDumperConfig::Load();
  try {
    _client = std::make_shared<TcpConnection>(PuzzleDumperConfig::ServerAddress, PuzzleDumperConfig::ServerPort);
  } catch (const SocketError& error) {
    return Log::Warning(error.what());
  }
  _runningFlag = true;
  _sendThread = Thread("dump send", [this] { SendThreadFunc(); });
  _receiveThread = Thread("dump receive", [this] { ReceiveThreadFunc(); });
}

void PuzzleDumperClient::Stop() {
  if (!_client) return;
  Log::Info("stop");
  _mainThreadQueue.Close();
  {
    std::unique_lock hold(_lock);
    _stateChanged.wait_for(hold, FlushTimeout, [this] { return _messageQueue.empty() || !_runningFlag; });
  }
  Disconnect();
  _sendThread = {};
  _receiveThread = {};
  _client = nullptr;
}

void PuzzleDumperClient::Disconnect() {
  std::lock_guard hold(_lock);
  _runningFlag = false;
  _client->Close();
  _stateChanged.notify_all();
}

void PuzzleDumperClient::SendMessage(const Puzzle::PuzzleGameMessage& message) {
  std::lock_guard hold(_lock);
  if (!_runningFlag) return;
  _messageQueue.push_back(MessageBytes(message));
  _stateChanged.notify_all();
}

void PuzzleDumperClient::SendThreadFunc() {
  try {
    std::unique_lock hold(_lock);
    while (true) {
      _stateChanged.wait(hold, [this] { return !_messageQueue.empty() || !_runningFlag; });
      if (!_runningFlag) return;
      Bytes payload = std::move(_messageQueue.front());
      hold.unlock();
      PackageSender::SendOneTCPPackage(*_client, payload);
      hold.lock();
      _messageQueue.pop_front();
      _stateChanged.notify_all();
    }
  } catch (const SocketError& error) {
    Log::Warning(error.what());
    Disconnect();
  }
}

void PuzzleDumperClient::ReceiveThreadFunc() {
  try {
    PackageReceiver receiver;
    while (const Bytes* payload = receiver.ReceiveOnePackage(*_client))
      NotifyReceiveMessage(ParseMessage<Puzzle::ActionCommand>(*payload));
  } catch (const std::runtime_error& error) {
    Log::Warning(error.what());
  }
  Disconnect();
}

void PuzzleDumperClient::NotifyReceiveMessage(const Puzzle::ActionCommand& command) {
  _mainThreadQueue.Post([this, command] { _callback.Raise(command); });
}
