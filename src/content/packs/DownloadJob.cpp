#include "content/packs/DownloadJob.h"

#include "content/SafeName.h"
#include "engine/files/Paths.h"
#include "engine/files/text/Text.h"
#include "framework/ciphers/DigestUtility.h"
#include "net/NetworkUtility.h"

namespace Tessel::Network {
namespace {

constexpr int Whole = 200, Part = 206;

/// Returns the digest of a file, or an empty string if the file can't be read. Flushes the file to disk first, because
/// it is recorded as complete afterwards.
std::string Md5OnDisk(const std::string& path) {
  const auto file = FileStream::Open(path, FileStream::Mode::Read);
  return file && file->Sync() ? DigestUtility::MD5OfFile(path) : "";
}

EStatus StatusAfterError(const JobError& error) {
  if (error.isOtherError()) return EStatus::Restart;
  const EError type = error.ErrorType;
  const bool ofHead = type == EError::DisconnectedHead || type == EError::HttpHead || type == EError::NetworkHead;
  return ofHead ? EStatus::ReHeadRequest : EStatus::ReGetRequest;
}

}  // namespace

// ---- Functions for the owner of the job.

Ref<DownloadJob> DownloadJob::Create(const std::string& url, const std::string& fileName,
                                     const std::string& downloadFolderName, const std::string& targetMd5,
                                     int64_t expectedLength) {
  Ref<DownloadJob> job = SceneObject::Make("DownloadJob")->Add<DownloadJob>();
  job->Object()->KeepAcrossScenes();
  job->url = url;
  job->fileName = fileName;
  if (!downloadFolderName.empty()) job->downloadFolderName = downloadFolderName;
  job->targetMd5 = targetMd5;
  job->expectedLength = expectedLength;
  job->SetJobStatus(EStatus::Default);
  Files::MakeFolder(job->DownloadPath());
  return job;
}

void DownloadJob::ReusePartialFileOf(const std::string& otherFileName) const {
  const std::string other = DownloadPath() + "/" + otherFileName;
  for (const std::string& file : {other, other + SemiFileExt}) {
    if (Files::Size(file) > Files::Size(semiFilePath())) Files::Move(file, semiFilePath());
    Files::Delete(file);
  }
}

void DownloadJob::Launch() { StartRoutine(StartDownload()); }

void DownloadJob::Stop() { tryStop = true; }

void DownloadJob::SetErrHandled() {
  if (isErrHandling()) SetJobStatus(EStatus::ErrHandled);
}

void DownloadJob::Destroy() { Object()->Destroy(); }

void DownloadJob::OnFrame() {
  if (jobStatus == EStatus::Stopping) SetJobStatus(EStatus::Stopped);
  if (!std::exchange(tryStop, false) || isDone() || isStopped()) return;
  StopAllRoutines();
  currentRequest.reset();
  _semiFile.reset();
  SetJobStatus(EStatus::Stopping);
}

void DownloadJob::OnPause(bool) {
  _mayBeCutByPause = currentRequest != nullptr;
  _lastProgressTime = Clock::Real();
}

float DownloadJob::Progress() const {
  return totalLength > 0 ? std::min(1.0, static_cast<double>(currentPosition) / totalLength) : 0;
}

std::string DownloadJob::DownloadPath() const { return Paths::Persistent() + "/" + downloadFolderName; }

std::string DownloadJob::semiFilePath() const { return filePath() + SemiFileExt; }

std::string DownloadJob::filePath() const { return DownloadPath() + "/" + fileName; }

std::string DownloadJob::baseJobName() const { return "job[" + downloadFolderName + "<=" + fileName + "]"; }

// ---- The steps of a download. Each step sets the status, which decides on the next step.

/// Runs all steps of the download. If an earlier session has already downloaded the whole file, it is only checked,
/// which needs no network.
Routine DownloadJob::StartDownload() {
  const bool isWhole = expectedLength > 0 && Files::Size(semiFilePath()) == expectedLength;
  if (isWhole && !targetMd5.empty() && SafeName::StaysInFolder(fileName, "a download")) SetJobStatus(EStatus::Finished);
  while (!isDone()) {
    if (isFinished())
      co_await CheckAndRename();
    else if (jobStatus == EStatus::Heading || shouldReGet())
      co_await Download();
    else
      co_await Head();
    currentRequest.reset();
    _semiFile.reset();
    co_await StatusCheck();
  }
}

Routine DownloadJob::StatusCheck() {
  if (isError()) {
    const bool wasCutByPause = !error->isOtherError() && std::exchange(_mayBeCutByPause, false);
    SetJobStatus(wasCutByPause ? EStatus::ErrHandled : EStatus::ErrHandling);
    constexpr float WakeUp = 5;  // in seconds; after the app is resumed, a phone's Wi-Fi needs some time to reconnect
    co_await Until(
        [=, this] { return wasCutByPause ? Clock::Real() - _lastProgressTime >= WakeUp : !isErrHandling(); });
    SetJobStatus(StatusAfterError(*error));
  }
  co_await NextFrame();
}

Routine DownloadJob::Head() {
  if (!SafeName::StaysInFolder(fileName, "a download"))
    co_return Fail(JobError::OtherError("Wrong File Name: " + fileName));
  if (!NetCheck(false)) co_return;
  SetJobStatus(EStatus::Heading);
  currentRequest = std::make_unique<HttpTransfer>(HttpRequest{.Url = url, .Method = "HEAD"});
  co_await WaitForRequest(true);
  if (currentRequest->Kind() == Failure::None)
    ReadHeadResponse();
  else
    FailWithRequestError(false);
}

void DownloadJob::ReadHeadResponse() {
  IsSupportRanges = currentRequest->Header("Accept-Ranges") == "bytes";
  totalLength = std::max<int64_t>(0, TryParse<int64_t>(currentRequest->Header("Content-Length")).value_or(0));
  if (totalLength == 0)
    Fail(JobError::OtherError("Get TotalLength Error!", EError::HeadFileInfo));
  else if (expectedLength > 0 && expectedLength != totalLength)
    Fail(JobError::OtherError(Format("Wrong File Length: {0}", totalLength), EError::FileLength));
}

Routine DownloadJob::Download() {
  if (!NetCheck(true)) co_return;
  SetJobStatus(EStatus::Fetching);
  _semiFile = FileStream::Open(semiFilePath(), FileStream::Mode::Write);
  if (!_semiFile || (!IsSupportRanges && !_semiFile->SetLength(0))) co_return FailWithFileError();
  currentPosition = _semiFile->Length();
  if (currentPosition >= totalLength) co_return SetJobStatus(EStatus::Finished);
  if (Files::FreeSpace(DownloadPath()) < totalLength - currentPosition) co_return FailWithFileError();
  co_await DoDownloadRequest();
}

Routine DownloadJob::DoDownloadRequest() {
  HttpRequest request{.Url = url, .MaxBytes = totalLength, .Sink = {this, &DownloadJob::HandleData}};
  if (IsSupportRanges)
    request.Headers.Set("Range",
                        Format("bytes={0}-{1}", currentPosition, CalcDownloadRange(currentPosition, totalLength)));
  _isBodyAccepted = false;
  currentRequest = std::make_unique<HttpTransfer>(std::move(request));
  co_await WaitForRequest(IsSupportRanges);  // no timeout without range support, because a retry would start from zero
  if (!isError()) HandleGetResult();
}

/// Returns the last byte of the next range. HTTP ranges include their last byte, so a part is one byte longer than
/// DownloadBufferSize. At the end of the file, servers shorten the range.
int64_t DownloadJob::CalcDownloadRange(int64_t currentLength, int64_t total) {
  return std::min(total, (currentLength / DownloadBufferSize + 1) * DownloadBufferSize);
}

Routine DownloadJob::WaitForRequest(bool mayTimeOut) {
  int64_t position = currentPosition;
  _lastProgressTime = Clock::Real();
  while (!currentRequest->Done()) {
    if (std::exchange(position, currentPosition) != currentPosition) _lastProgressTime = Clock::Real();
    if (isError() || (mayTimeOut && Clock::Real() - _lastProgressTime >= ZeroTickTimeout)) currentRequest->Abort();
    co_await NextFrame();
  }
}

void DownloadJob::HandleData(Bytes chunk) {
  if (jobStatus != EStatus::Fetching) return;
  if (!_isBodyAccepted && !(_isBodyAccepted = AcceptBody()))
    return Fail(JobError::NetworkError("Download Error: the answer is not what was asked for", true));
  const bool isAtEnd = _semiFile->SetLength(currentPosition) && _semiFile->Seek(currentPosition);
  if (!isAtEnd || !_semiFile->Write(chunk)) return FailWithFileError();
  currentPosition += std::ssize(chunk);
}

/// Returns false if the answer is not the requested file, but for example the login page of a public Wi-Fi. Some
/// servers ignore the range and send the whole file. Then the download starts again from zero.
bool DownloadJob::AcceptBody() {
  if (currentRequest->Status() == Part)
    return currentRequest->Header("Content-Range").starts_with(Format("bytes {0}-", currentPosition));
  const int64_t length = TryParse<int64_t>(currentRequest->Header("Content-Length")).value_or(totalLength);
  if (currentRequest->Status() != Whole || length != totalLength) return false;
  currentPosition = 0;
  return true;
}

void DownloadJob::HandleGetResult() {
  if (currentRequest->Kind() != Failure::None) return FailWithRequestError(true);
  if (currentPosition >= totalLength) return SetJobStatus(EStatus::Finished);
  if (_isBodyAccepted && currentRequest->Status() == Part) return SetJobStatus(EStatus::ReGetRequest);
  // The response is complete, but shorter than the file. So it wasn't the requested file, and the download starts again
  // from zero.
  if (_isBodyAccepted) _semiFile->SetLength(currentPosition = 0);
  Fail(JobError::NetworkError("Download Error: the answer is too short", true));
}

Routine DownloadJob::CheckAndRename() {
  if (!targetMd5.empty() && co_await Workers::Run([path = semiFilePath()] { return Md5OnDisk(path); }) != targetMd5) {
    Files::Write(semiFilePath(), {});
    currentPosition = 0;
    co_return Fail(JobError::OtherError("File MD5-Digest Error!", EError::FileMD5));
  }
  if (Files::Move(semiFilePath(), filePath()))
    SetJobStatus(EStatus::Done);
  else
    FailWithFileError();
}

// ---- Status and errors.

bool DownloadJob::NetCheck(bool isGet) {
  SetJobStatus(EStatus::NetChecking);
  if (!NetworkUtility::IsConnectInternet())
    Fail(JobError::DisconnectError("Network Disconnected!", isGet));
  else if (isGet && ForceWifi && !NetworkUtility::IsConnectLocalNet())
    Fail(JobError::OtherError("No Wi-Fi Connected!", EError::NoWifi));
  return !isError();
}

void DownloadJob::SetJobStatus(EStatus status) {
  if (std::exchange(jobStatus, status) == status) return;
  Object()->SetName("[" + ToText(status) + "]>>" + baseJobName());
  if (status != EStatus::Error && status != EStatus::ErrHandling && status != EStatus::ErrHandled) error.reset();
}

void DownloadJob::Fail(JobError reason) {
  SetJobStatus(EStatus::Error);
  error = std::move(reason);
}

void DownloadJob::FailWithRequestError(bool isGet) {
  const std::string message = (isGet ? "Download Error: " : "HEAD Request: ") + currentRequest->Error();
  Fail(currentRequest->Kind() == Failure::Http ? JobError::HttpError(currentRequest->Status(), message, isGet)
                                               : JobError::NetworkError(message, isGet));
}

/// Keeps the partial file for the next attempt. If the disk is full, empties it, because the player's save needs the
/// space.
void DownloadJob::FailWithFileError() {
  if (_semiFile && Files::FreeSpace(DownloadPath()) == 0) _semiFile->SetLength(currentPosition = 0);
  Fail(JobError::OtherError("File Write Error!"));
}

}  // namespace Tessel::Network
