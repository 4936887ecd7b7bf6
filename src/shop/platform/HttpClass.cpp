#include "shop/platform/HttpClass.h"

#include "engine/files/network/Http.h"

namespace Tessel::Vesmer {

void HttpClass::AddCallBack(CallBackDelegate callback) { CallBackEvent.Append(std::move(callback)); }

void HttpClass::RemoveCallBack(CallBackDelegate callback) { CallBackEvent.Remove(std::move(callback)); }

void HttpClass::PostHttpRequest(const std::string& url, const std::string& method) {
  Log::Info("{0}", url);
  if (!url.starts_with("http://") && !url.starts_with("https://")) throw std::invalid_argument(url + " is no address");
  if (!CallBackEvent.Empty()) ResponseCallBack(this, url, method);
}

Task<> HttpClass::ResponseCallBack(Ref<HttpClass> client, std::string url, std::string method) {
  HttpTransfer request({.Url = url, .Method = method, .FollowRedirects = false});
  co_await request;
  const bool failed = request.Kind() != Failure::None;
  if (failed) Log::Warning("{0} failed: {1}", url, request.Error());
  if (client) client->CallBackEvent.Raise(failed ? request.Error() : request.Text());
}

}  // namespace Tessel::Vesmer
