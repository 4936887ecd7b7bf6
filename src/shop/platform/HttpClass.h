#pragma once

namespace Tessel::Vesmer {

/// A single HTTP request for the publisher's platform. It bypasses the request queue of the game.
class HttpClass : public Tracked {
 public:
  /// Called with the text of the answer, or with an error message.
  using CallBackDelegate = Callback<void(std::string)>;

  void AddCallBack(CallBackDelegate callback);
  void RemoveCallBack(CallBackDelegate callback);
  /// Sends nothing if there is no callback. Throws if the URL doesn't start with "http://" or "https://".
  void PostHttpRequest(const std::string& url, const std::string& method);

  bool IsCommonRequest = false;

 private:
  /// Sends the request, and passes the answer to CallBackEvent.
  static Task<> ResponseCallBack(Ref<HttpClass> client, std::string url, std::string method);

  Listeners<void(std::string)> CallBackEvent;
};

}  // namespace Tessel::Vesmer
