#include "events/tokens/ActivityCurrencyRecycler.h"

#include "Common.pb.h"

bool ActivityCurrencyRecycler::CheckRecycle(int, int dataTokenCoin) { return dataTokenCoin > 0; }

// TODO: asks the server
bool ActivityCurrencyRecycler::RecycleCoinOnNetwork(int, int, OnRecycled) { return false; }
