#include "GeneralSetting.pb.h"
#include "LoginAccount.pb.h"
#include "fuzz/Fuzz.h"
#include "net/NetworkManager.h"

namespace {

/// What can be read can be sent back.
template <class T>
void Read(const Bytes& bytes) {
  if (auto answer = ReadAnswer<T>(PostResponseType::Success, bytes)) ParseMessage<T>(MessageBytes(*answer));
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Log::Switch(false);
  google::protobuf::SetLogHandler(nullptr);
  Read<Protocol::LoginResponse>({data, data + size});
  Read<Protocol::CheckGameVersionResponse>({data, data + size});
  return 0;
}
