// The socket server of the built-in agent (the program that plays levels), and its threads.
#include "puzzle/play/records/PuzzleDumpServer.h"
#include "PuzzleDumpInfo.pb.h"
#include "engine/files/network/Messages.h"
#include "engine/files/network/Sockets.h"
#include "engine/ui/Keys.h"
#include "puzzle/play/records/DumpFileParser.h"
#include "puzzle/play/records/DumpTCPUtils.h"
#include "puzzle/play/records/PuzzleDumperConfig.h"
#include "puzzle/play/records/PuzzleLocalDumper.h"

namespace {

void Send(TcpConnection& client, const Puzzle::ActionCommand& command) {
  Bytes payload = MessageBytes(command);
  Log::Info("send {}", payload.size());
  PackageSender::SendOneTCPPackage(client, payload);
}

/// Requests a save from the client. Returns nullopt if the connection ends first.
std::optional<Puzzle::PuzzleGameFullInfo> FetchSave(TcpConnection& client) {
  Puzzle::ActionCommand command;
  command.set_actiontype(Puzzle::SAVE_GAME);
  Send(client, command);
  PackageReceiver receiver;
  while (const Bytes* payload = receiver.ReceiveOnePackage(client)) {
    auto message = ParseMessage<Puzzle::PuzzleGameMessage>(*payload);
    Log::Info("接收客户端{0}消息{1}", client.PeerAddress(), MessageText(message));
    if (message.has_fullinfo()) return message.fullinfo();
  }
  return std::nullopt;
}

void SendSave(TcpConnection& client, const Puzzle::PuzzleGameFullInfo& save) {
  Puzzle::ActionCommand command;
  command.set_actiontype(Puzzle::LOAD_GAME);
  *command.mutable_loadedgame() = save;
  Log::Info("send {}", MessageText(save.noderandom()));
  PackageSender::SendOneTCPPackage(client, MessageBytes(command));
}

}  // namespace

void PuzzleDumpServer::StatServer(int localDumpLogIndex, const std::string& qrvlLog) {
  Log::Info("Start Server");
  PuzzleDumperConfig::Load();
  _listener = std::make_shared<TcpListener>(PuzzleDumperConfig::ServerAddress, PuzzleDumperConfig::ServerPort);
  _runningFlag = true;
  _listenForClientThread = Thread("agent", [this, testsSaving = TestsSaving] { ListenClientConnect(testsSaving); });
  if (!qrvlLog.empty())
    commandQueue = DumpFileParser::ParseQRVL(qrvlLog);
  else if (localDumpLogIndex > 0)
    commandQueue = DumpFileParser::ParseTesselLog(PuzzleLocalDumper::RecordPath(localDumpLogIndex));
}

void PuzzleDumpServer::OnFrame() {
  bool save = Keys::WasPressed(Key::F), load = Keys::WasPressed(Key::L);
  if (!save && !load) return;
  std::lock_guard hold(_lock);
  isPressSave |= save;
  isPressLoad |= load;
  _stateChanged.notify_all();
}

void PuzzleDumpServer::OnDestroyed() {
  if (!_listener) return;
  _mainThreadQueue.Close();
  {
    std::lock_guard hold(_lock);
    _runningFlag = false;
    _stateChanged.notify_all();
  }
  _listener->Close();
  _listenForClientThread = {};
  for (const auto& client : _clients) client->Close();
  _clientConnectThreads.clear();
  _clients.clear();
  _listener = nullptr;
}

void PuzzleDumpServer::ListenClientConnect(bool testsSaving) {
  while (Shared<TcpConnection> client = _listener->Accept()) {
    _clients.push_back(client);
    _clientConnectThreads.emplace_back("agent client", [this, client, testsSaving] {
      try {
        if (testsSaving)
          TestSaveLoad(*client);
        else
          ReceiveMessage(*client);
      } catch (const std::runtime_error& error) {
        Log::Warning(error.what());
      }
      client->Close();
    });
  }
}

void PuzzleDumpServer::ReceiveMessage(TcpConnection& client) {
  PackageReceiver receiver;
  while (receiver.ReceiveOnePackage(client)) {
    Shared<Puzzle::ActionCommand> command = AwaitCommand();
    if (!command) return;
    Send(client, *command);
  }
}

/// Returns the next command of the built-in agent (the program that plays levels). The command is created on the main
/// thread. Returns null if the agent is stopped first.
Shared<Puzzle::ActionCommand> PuzzleDumpServer::AwaitCommand() {
  auto answer = std::make_shared<Shared<Puzzle::ActionCommand>>();
  _mainThreadQueue.Post([this, answer] {
    Shared<Puzzle::ActionCommand> command = GenerateCommand();
    std::lock_guard hold(_lock);
    *answer = command;
    _stateChanged.notify_all();
  });
  std::unique_lock hold(_lock);
  _stateChanged.wait(hold, [&] { return *answer || !_runningFlag; });
  return _runningFlag ? *answer : nullptr;
}

void PuzzleDumpServer::TestSaveLoad(TcpConnection& client) {
  std::optional<Puzzle::PuzzleGameFullInfo> fullInfo;
  while (const std::optional<SaveTestKey> key = AwaitSaveTestKey()) {
    if (*key == SaveTestKey::Save) {
      fullInfo = FetchSave(client);
      if (!fullInfo) return;
    } else if (fullInfo) {
      SendSave(client, *fullInfo);
    }
  }
}

/// Waits until the player presses the key that saves the level or the key that loads the save. Returns nullopt if this
/// server is stopped first.
std::optional<PuzzleDumpServer::SaveTestKey> PuzzleDumpServer::AwaitSaveTestKey() {
  std::unique_lock hold(_lock);
  _stateChanged.wait(hold, [this] { return isPressSave || isPressLoad || !_runningFlag; });
  isPressLoad = false;
  if (!_runningFlag) return std::nullopt;
  return std::exchange(isPressSave, false) ? SaveTestKey::Save : SaveTestKey::Load;
}
