#include "shop/PackPushManager.h"

// TODO: with the shop, all of it.
bool PackPushManager::Enable() const { return false; }
void PackPushManager::SetEnable(bool) {}
void PackPushManager::InitPackPushManager() {}
void PackPushManager::OnPaySuccess(const std::string&) {}
bool PackPushManager::CheckAndShowPack() { return false; }
bool PackPushManager::ShowPack(const std::string&, bool) { return false; }
std::string PackPushManager::FormatLifeRecTime() const { return "00:00:00"; }
int64_t PackPushManager::GetTimeLeft() const { return 0; }
void PackPushManager::Tick() {}
void PackPushManager::InitPackDebugTool() {}
