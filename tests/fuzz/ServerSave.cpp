#include <google/protobuf/util/json_util.h>

#include "fuzz/JsonInput.h"
#include "fuzz/Saves.h"

/// Whatever a server calls the player's save can be taken over, lived with and sent back. The input is the answer as
/// JSON; its bytes are the matter of Answers.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Protocol::LoginResponse answer;
  if (!google::protobuf::util::JsonStringToMessage(std::string(TextOf(data, size)), &answer).ok()) return 0;
  RunningGame game("server-save");
  LoadPlayer();
  Tessel::Construct::UserInfoManager::Instance()->IsUserInfoSameCompareToServer(answer);
  GameDataManager::Instance()->OverwriteGameData(answer);
  LiveWithTheSave();
  return 0;
}
