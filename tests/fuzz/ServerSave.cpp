#include <google/protobuf/util/json_util.h>

#include "fuzz/JsonInput.h"
#include "fuzz/Saves.h"

/// The game must be able to take over any save from the server, use it and send it back. The input is the server's
/// answer as JSON; damaged bytes are tested by the target Answers.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Protocol::LoginResponse answer;
  if (!google::protobuf::util::JsonStringToMessage(std::string(TextOf(data, size)), &answer).ok()) return 0;
  RunningGame game("server-save");
  LoadPlayer();
  Tessel::Construct::UserInfoManager::Instance()->IsUserInfoSameCompareToServer(answer);
  GameDataManager::Instance()->OverwriteGameData(answer);
  UseSave();
  return 0;
}
