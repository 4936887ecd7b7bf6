#include "events/tokens/ActivityCurrencyRecycler.h"

#include "Activity.pb.h"
#include "engine/core/CustomErrorBoundary.h"
#include "events/ActivityUtil.h"
#include "net/NetworkManager.h"

using namespace Protocol;

namespace {

/// Calls `callback` even if there is no answer, because the caller is waiting for the items.
void OnAnswer(PostResponseType type, const Bytes& data, const ActivityCurrencyRecycler::OnRecycled& callback) {
  const auto answer = ReadAnswer<RecycleActivityTokenResponse>(type, data);
  const int code = answer ? ResultCodeOf(*answer) : SERVER_ERROR;
  if (code != OK)
    Log::Error("[activity] Recycle Activity Token Response error:{0}", Code_Name(static_cast<Code>(code)));
  if (!callback) return;
  std::vector<UserItem> items;
  if (answer) items.assign(answer->useritems().begin(), answer->useritems().end());
  try {
    callback(code, items);
  } catch (const std::exception& error) {
    CustomErrorBoundary::ReportException("ActivityCurrencyRecycler");
    const char* which = answer ? "[activity] parse Recycle Coin Response failed"
                               : "[activity] ServerError Recycle Coin Response failed";
    Log::Error("{0}: {1}", which, error.what());
  }
}

}  // namespace

bool ActivityCurrencyRecycler::CheckRecycle(int, int dataTokenCoin) { return dataTokenCoin > 0; }

bool ActivityCurrencyRecycler::RecycleCoinOnNetwork(int tokenId, int dataTokenCoin, OnRecycled callback) {
  if (!CheckRecycle(tokenId, dataTokenCoin)) return false;
  RecycleActivityTokenRequest request;
  *request.mutable_requestheader() = ActivityUtil::GetRequestHeader();
  ActivityToken& token = *request.add_activitytokens();
  token.set_id(tokenId);
  token.set_value(dataTokenCoin);
  auto onAnswer = [callback](PostResponseType type, const Bytes& data) { OnAnswer(type, data, callback); };
  NetworkManager::Instance()->PostMessage(request, IpConfig::OpRecycleCoin, OnlyForThisSave(onAnswer));
  return true;
}
