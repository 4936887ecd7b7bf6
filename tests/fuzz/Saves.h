#pragma once
#include "LoginAccount.pb.h"
#include "engine/files/network/Messages.h"
#include "fuzz/Running.h"
#include "home/progress/QuestManager.h"
#include "home/scene/ConstructDataManager.h"
#include "player/UserInfoManager.h"
#include "player/cloud/GameDataManager.h"

/// Loads the save in the same order as the game does.
inline void LoadPlayer() {
  Tessel::Construct::UserInfoManager::Instance()->PostInit();
  QuestManager::Instance()->InitUserData();
  ConstructDataManager::Instance()->InitUserData();
}

/// Calls the functions that the home scene and the next upload call on a save.
inline void UseSave() {
  auto player = Tessel::Construct::UserInfoManager::Instance();
  auto quests = QuestManager::Instance();
  player->Tick();
  Require(player->LifeCount() >= 0 && player->Info.Level() >= 1);
  player->CalculateTotalLoginDays();
  player->IsBirthDateValid();
  player->GetPlayerType();
  player->CostLife(1, "LevelStart");
  ConstructDataManager::Instance()->InitFacilityData();
  quests->InitQuestOperations();
  quests->CheckQuestStat();
  quests->OnQuestStatFinish();
  if (const auto& open = quests->Data().QuestProcessing; !open.empty()) quests->FinishQuestWithoutCallLua(open.front());
  player->SaveData();
  MessageBytes(GameDataManager::Instance()->BeginUpload(player->GetLoginId()));
}
