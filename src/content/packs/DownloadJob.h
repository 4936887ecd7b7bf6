#pragma once
#include "content/packs/JobError.h"
#include "engine/core/Owned.h"
#include "engine/files/Files.h"
#include "engine/files/network/Http.h"

namespace Tessel::Network {

enum class EStatus {
  None = 0,
  Default = 1,
  Heading = 2,
  Fetching = 4,
  Error = 8,
  ReGetRequest = 16,
  ReHeadRequest = 32,
  Finished = 64,  // all bytes are downloaded, but not checked yet
  Stopping = 128,
  Stopped = 256,
  ErrHandling = 512,
  ErrHandled = 1024,
  Restart = 2048,
  NetChecking = 4096,
  Done = 8192
};

/// Downloads one file into a folder of the player's data. The data is collected in a partial file, which later jobs can
/// continue. After an error, the job waits until its owner calls SetErrHandled() to retry, or Stop(). The owner must
/// destroy the job.
class DownloadJob : public Component {
 public:
  /// An empty digest or a length of 0 is not checked.
  static Ref<DownloadJob> Create(const std::string& url, const std::string& fileName,
                                 const std::string& downloadFolderName = "", const std::string& targetMd5 = "",
                                 int64_t expectedLength = 0);
  /// Continues the download of another job that has loaded the same content to another file name. Call this before
  /// Launch().
  void ReusePartialFileOf(const std::string& otherFileName) const;
  void Launch();
  /// isStopped() returns true two frames later.
  void Stop();
  void SetErrHandled();
  void Destroy();

  /// True if the file is complete and checked. False while the job waits after an error, and after Stop().
  PROPERTY bool isDone() const { return jobStatus == EStatus::Done; }
  PROPERTY bool isStopped() const { return jobStatus == EStatus::Stopped; }
  /// True if all bytes are downloaded, but not checked yet. isDone() is true after the check.
  PROPERTY bool isFinished() const { return jobStatus == EStatus::Finished; }
  PROPERTY bool isError() const { return jobStatus == EStatus::Error; }
  PROPERTY bool isErrHandling() const { return jobStatus == EStatus::ErrHandling; }
  PROPERTY bool shouldReHead() const { return jobStatus == EStatus::ReHeadRequest; }
  /// True if the next part of the file must be requested, or the last request repeated.
  PROPERTY bool shouldReGet() const { return jobStatus == EStatus::ReGetRequest; }
  /// Returns the last error until the job continues.
  PROPERTY std::optional<JobError> JobErr() const { return error; }
  PROPERTY int64_t TotalLength() const { return totalLength; }
  PROPERTY int64_t CurrentPosition() const { return currentPosition; }
  PROPERTY float Progress() const;
  /// Returns the folder that contains the file.
  PROPERTY std::string DownloadPath() const;
  PROPERTY std::string semiFilePath() const;
  PROPERTY std::string filePath() const;
  /// Returns the part of the object's name that doesn't change with the job's status.
  PROPERTY std::string baseJobName() const;

  static constexpr int64_t DownloadBufferSize = 16 << 20;  // bytes per request
  static constexpr float ZeroTickTimeout = 30;             // real seconds without new data until a request is aborted
  static constexpr const char* SemiFileExt = ".download";
  bool ForceWifi = false;
  bool IsSupportRanges = true;

 protected:
  void OnFrame() override;
  /// Doesn't pause the download. Allows one automatic retry, because the OS may close the connection.
  void OnPause(bool isPause) override;

 private:
  Routine StartDownload();
  Routine Head();
  void ReadHeadResponse();
  Routine Download();
  Routine DoDownloadRequest();
  void HandleData(Bytes chunk);
  /// Returns true if the received data belongs to the file. Sets currentPosition to where the data starts.
  bool AcceptBody();
  void HandleGetResult();
  Routine CheckAndRename();
  /// After an error, waits until the owner of the job has handled the error.
  Routine StatusCheck();
  /// Waits for the end of the request. If mayTimeOut is true, aborts it when no data has arrived for too long.
  Routine WaitForRequest(bool mayTimeOut);

  bool NetCheck(bool isGet);
  static int64_t CalcDownloadRange(int64_t currentLength, int64_t total);
  void SetJobStatus(EStatus status);
  void Fail(JobError reason);
  void FailWithRequestError(bool isGet);
  void FailWithFileError();

  std::string downloadFolderName = "NullptrDownloads";
  std::string url;
  std::string fileName;
  std::string targetMd5;
  int64_t expectedLength = 0;
  EStatus jobStatus = EStatus::None;
  bool tryStop = false;
  std::optional<JobError> error;
  Owned<HttpTransfer> currentRequest;
  Owned<FileStream> _semiFile;
  int64_t totalLength = 0;
  int64_t currentPosition = 0;
  bool _isBodyAccepted = false;
  double _lastProgressTime = 0;   // when new data arrived, or the app was paused or resumed
  bool _mayBeCutByPause = false;  // the OS closes connections of apps in the background, so retry once automatically
};

/// Owns a DownloadJob and destroys it at the end of the scope. The next job can continue the partial file.
class ScopedDownloadJob {
 public:
  explicit ScopedDownloadJob(Ref<DownloadJob> job) : _job(job) {}
  ScopedDownloadJob(const ScopedDownloadJob&) = delete;
  ~ScopedDownloadJob() {
    if (_job) _job->Destroy();
  }
  const Ref<DownloadJob>& operator*() const { return _job; }
  const Ref<DownloadJob>& operator->() const { return _job; }

 private:
  Ref<DownloadJob> _job;
};

}  // namespace Tessel::Network
