#pragma once

namespace Tessel::Vesmer {

/// One plain request of the publisher's platform, past the game's queue.
class HttpClass : public Tracked {
 public:
  /// Gets the answer's text, or what has failed.
  using CallBackDelegate = Callback<void(std::string)>;

  void AddCallBack(CallBackDelegate callback);
  void RemoveCallBack(CallBackDelegate callback);
  /// Sends nothing while nobody listens. An address that is none is an error.
  void PostHttpRequest(const std::string& url, const std::string& method);

  bool IsCommonRequest = false;

 private:
  static Task<> ResponseCallBack(Ref<HttpClass> client, std::string url, std::string method);

  Listeners<void(std::string)> CallBackEvent;
};

}  // namespace Tessel::Vesmer
