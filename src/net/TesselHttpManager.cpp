#include "net/TesselHttpManager.h"

#include "engine/core/CustomErrorBoundary.h"
#include "engine/script/ScriptFunction.h"
#include "services/FabricManager.h"

Ref<TesselHttpRequest> TesselHttpManager::Get(const std::string& url, OnResponse onResponse, float timeOut) {
  const auto request = std::make_shared<TesselHttpRequest>(url, Bytes(), Table<std::string, std::string>(), timeOut);
  _pendingRequests.push_back({request, std::move(onResponse)});
  return request.get();
}

void TesselHttpManager::Post(const std::string& url, Bytes postData, OnResponse onResponse,
                             Table<std::string, std::string> headers, float timeOut, bool isContinue) {
  _pendingRequests.push_back(
      {isContinue ? std::make_shared<TesselHttpContinueRequest>(url, std::move(postData), std::move(headers), timeOut)
                  : std::make_shared<TesselHttpRequest>(url, std::move(postData), std::move(headers), timeOut),
       std::move(onResponse)});
}

void TesselHttpManager::Post(const std::string& url, const std::string& postData, OnResponse onResponse,
                             Table<std::string, std::string> headers, float timeOut) {
  Post(url, Bytes(postData.begin(), postData.end()), std::move(onResponse), std::move(headers), timeOut, false);
}

/// Starts new requests. Their data is sent in the next frame. By then, everything that was saved in this frame is on
/// the disk.
void TesselHttpManager::OnFrame() {
  for (Entry& entry : _pendingRequests) {
    entry.request->Send();
    _activeRequests.push_back(std::move(entry));
  }
  _pendingRequests.clear();
  for (Entry& entry : _activeRequests) AnswerOrResendIfDone(entry);
  std::erase_if(_activeRequests, [](const Entry& entry) { return !entry.request; });
}

void TesselHttpManager::AnswerOrResendIfDone(Entry& entry) {
  TesselHttpRequest& request = *entry.request;
  request.UpdateState();
  if (request.State == ResponseState::Downloading) return;
  if (request.State == ResponseState::Success)
    Answer(entry.onResponse, request.GetResponse(), "");
  else if (request.CanResend())
    return request.ResendIfDue();
  else
    Answer(entry.onResponse, nullptr, request.GetErrorCode());
  entry.request.reset();
}

void TesselHttpManager::Answer(const OnResponse& onResponse, Ref<HttpTransfer> www, const std::string& error) {
  try {
    if (onResponse) onResponse(www, error);
  } catch (const std::exception& exception) {
    CustomErrorBoundary::ReportException("TesselHttpManager");
    auto* ofScript = dynamic_cast<const ScriptError*>(&exception);
    Log::Error("TesselHttpManager: Update exception: {0}", exception.what());
    if (Ref<FabricManager> reports = FabricManager::Instance())
      reports->RecordCustomException("TesselHttpManager", std::string("onResponse exception: ") + exception.what(),
                                     ofScript ? ofScript->Trace() : "");
  }
}
