#include "home/progress/QuestData.h"

#include "LoginAccount.pb.h"

Protocol::ProtoQuestData QuestData::GenerateProtoData() const { return {}; }

std::string QuestData::ToString() const { return ""; }
