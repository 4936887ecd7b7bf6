#include "LoginAccount.pb.h"
#include "engine/core/types/RegisterTypes.h"
#include "engine/files/network/Messages.h"
#include "fuzz/Fuzz.h"
#include "player/UserInfoManager.h"
#include "player/cloud/GameDataManager.h"

/// Whatever a server calls the player's save can be taken over, lived with and sent back.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Protocol::LoginResponse answer;
  if (!answer.ParseFromArray(data, static_cast<int>(size))) return 0;
  static const bool registered = (RegisterTypes(), true);
  Require(registered);
  Application::Start({.persistentFolder = "build/fuzz/save", .packageFolder = "build/fuzz/no-package"});
  Log::Switch(false);
  auto player = Tessel::Construct::UserInfoManager::Instance();
  GameDataManager::Instance()->OverwriteGameData(answer);
  player->Tick();
  Require(player->LifeCount() >= 0 && player->Info.Level() >= 1);
  MessageBytes(GameDataManager::Instance()->GenerateDataRequest(player->GetLoginId()));
  Application::End();
  return 0;
}
