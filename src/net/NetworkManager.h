#pragma once
#include "engine/files/network/Messages.h"
#include "framework/Singleton.h"
#include "net/IpConfig.h"

namespace Protocol {
class RequestHeader;
}

enum class PostResponseType { None = -1, Success, Error };

/// Every request to the game's own servers goes through here:
///
///   Protocol::CommonRequest request;
///   NetworkManager::FillRequestHeader(*request.mutable_requestheader());
///   NetworkManager::Instance()->PostMessage(request, IpConfig::OpFetchMail, {this, &Mail::OnAnswer});
///   …
///   if (auto answer = ReadAnswer<Protocol::ResponseMail>(responseType, data)) …
class NetworkManager : public MarlowFramework::Singleton<NetworkManager> {
 public:
  /// Success says only that an answer came. With Error there are no bytes.
  using OnReceiveData = Callback<void(PostResponseType, const Bytes&)>;

  /// Offline, the callback gets Error before this returns: store what it needs first.
  void PostData(Bytes data, const std::string& opStr, OnReceiveData onReceiveData, bool isPayMethod = false,
                float timeOut = 10);
  template <class T>
  void PostMessage(const T& message, const std::string& opStr, OnReceiveData onReceiveData, bool isPayMethod = false) {
    PostData(MessageBytes(message), opStr, std::move(onReceiveData), isPayMethod);
  }
  /// The same for scripts, whose messages are encoded where bytes are wanted.
  void PostMessage(const Bytes& message, const std::string& opStr, OnReceiveData onReceiveData,
                   bool isPayMethod = false);
  /// Queued offline too, and sent again until an answer comes.
  void PostContinueRequestData(Bytes data, const std::string& opStr, OnReceiveData onReceiveData,
                               bool isPayMethod = false, float timeOut = 10);
  void Post(const std::string& url, Bytes data, OnReceiveData onReceiveData, float timeOut, bool isContinueRequest);
  /// While a tester plays as another player, nothing that changes that account may leave. A refusal answers Error.
  bool CheckFakeUserSettingCanPostData(const std::string& opStr, OnReceiveData onReceiveData);

  /// Who asks, and with which version.
  static void FillRequestHeader(Protocol::RequestHeader& header);
};

/// For what an answer brings: it belongs to the save that asks. When another one plays here by then, take gets Error.
NetworkManager::OnReceiveData ForThisSave(NetworkManager::OnReceiveData take);

/// What the server says of the request, in a field of the answer or in its header. OK is not written, so a server may
/// leave the header out; but where only the header would tell, an answer that holds nothing at all is none.
int CodeOf(const google::protobuf::Message& answer);
/// Nobody who plays hears of most refusals: the log tells those who run the servers.
void LogRefusal(const std::string& name, int code);

bool ReadAnswerInto(PostResponseType responseType, const Bytes& data, google::protobuf::Message& answer);

/// None when the transport failed, and also when the bytes are no such message, as the sign-in page of a public
/// network: to a sender both are the same failure.
template <class T>
std::optional<T> ReadAnswer(PostResponseType responseType, const Bytes& data) {
  std::optional<T> answer(std::in_place);
  if (!ReadAnswerInto(responseType, data, *answer)) answer.reset();
  return answer;
}
