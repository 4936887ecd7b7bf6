#include "Activity.pb.h"
#include "GeneralSetting.pb.h"
#include "LoginAccount.pb.h"
#include "RocketLeague.pb.h"
#include "UserFaceBookFriend.pb.h"
#include "engine/devices/Receipts.h"
#include "fuzz/Fuzz.h"
#include "net/NetworkManager.h"

namespace {

/// Parses the bytes as each of these types of answers. If they can be parsed, the answer must stay the same when it is
/// written and parsed again.
template <class... T>
void Read(const Bytes& bytes) {
  auto one = [&]<class A>(std::type_identity<A>) {
    if (auto answer = ReadAnswer<A>(PostResponseType::Success, bytes)) ParseMessage<A>(MessageBytes(*answer));
  };
  (one(std::type_identity<T>()), ...);
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Log::Switch(false);
  google::protobuf::SetLogHandler(nullptr);
  using namespace Protocol;
  Read<LoginResponse, CheckGameVersionResponse, GetActivityStateResponse, RecycleActivityTokenResponse,
       FetchLeagueGroupRes, FetchLeagueRewardRes, CommonUserFriendsInfoResponse, CommonFriendsResponse, ResponseMail>(
      {data, data + size});
  const auto [key, receipt, signature] = SplitParts<3>(TextOf(data, size));
  Require(!Receipts::IsValid(key, receipt, signature));  // no input can contain a valid signature of the store
  return 0;
}
