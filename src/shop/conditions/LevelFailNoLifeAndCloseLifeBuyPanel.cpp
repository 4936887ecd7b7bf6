#include "shop/conditions/LevelFailNoLifeAndCloseLifeBuyPanel.h"

#include "player/UserInfoManager.h"

bool LevelFailNoLifeAndCloseLifeBuyPanel::CheckCondition() {
  const bool holds =
      IsCloseLifeBuyPanelNoBuyLife && Compare(Tessel::Construct::UserInfoManager::Instance()->LifeCount());
  Reset();
  return holds;
}

void LevelFailNoLifeAndCloseLifeBuyPanel::Reset() { IsCloseLifeBuyPanelNoBuyLife = false; }
