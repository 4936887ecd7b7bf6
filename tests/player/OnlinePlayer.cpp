#include "player/OnlinePlayer.h"

#include "net/TesselHttpManager.h"

void OnlinePlayerTest::Settle() {
  ASSERT_TRUE(WaitFor([] { return TesselHttpManager::Instance()->IsIdle(); }));
}
