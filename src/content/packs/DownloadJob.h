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
  Finished = 64,  // every byte is there, but not checked yet
  Stopping = 128,
  Stopped = 256,
  ErrHandling = 512,
  ErrHandled = 1024,
  Restart = 2048,
  NetChecking = 4096,
  Done = 8192
};

/// Fetches one file into a folder of the player's data. What has come lies in a partial file, from whose end any later
/// job goes on. At an error it waits for its owner, who lets it try again or stops it, and who destroys it in the end.
class DownloadJob : public Component {
 public:
  /// Without a digest or a length that one is not checked.
  static Ref<DownloadJob> Create(const std::string& url, const std::string& fileName,
                                 const std::string& downloadFolderName = "", const std::string& targetMd5 = "",
                                 int64_t expectedLength = 0);
  /// Before the launch: has what a job with that file's name has left of the same content.
  void TakeOver(const std::string& otherFileName) const;
  void Launch();
  /// Takes two frames.
  void Stop();
  void SetErrHandled();
  void Destroy();

  PROPERTY bool isDone() const { return jobStatus == EStatus::Done; }
  PROPERTY bool isStopped() const { return jobStatus == EStatus::Stopped; }
  PROPERTY bool isFinished() const { return jobStatus == EStatus::Finished; }
  PROPERTY bool isError() const { return jobStatus == EStatus::Error; }
  PROPERTY bool isErrHandling() const { return jobStatus == EStatus::ErrHandling; }
  PROPERTY bool shouldReHead() const { return jobStatus == EStatus::ReHeadRequest; }
  PROPERTY bool shouldReGet() const { return jobStatus == EStatus::ReGetRequest; }
  /// Until the job goes on.
  PROPERTY std::optional<JobError> JobErr() const { return error; }
  PROPERTY int64_t TotalLength() const { return totalLength; }
  PROPERTY int64_t CurrentPosition() const { return currentPosition; }
  PROPERTY float Progress() const;
  PROPERTY std::string DownloadPath() const;
  PROPERTY std::string semiFilePath() const;
  PROPERTY std::string filePath() const;
  PROPERTY std::string baseJobName() const;

  static constexpr int64_t DownloadBufferSize = 16 << 20;  // what one request asks for
  static constexpr float ZeroTickTimeout = 30;             // real seconds without a new byte
  static constexpr const char* SemiFileExt = ".download";
  bool ForceWifi = false;
  bool IsSupportRanges = true;

 protected:
  void OnFrame() override;
  void OnPause(bool isPause) override;

 private:
  Routine StartDownload();
  Routine Head();
  void ReadHead();
  Routine Download();
  Routine DoDownloadRequest();
  void HandleData(Bytes chunk);
  /// Whether the body that begins now belongs at the file's end.
  bool AcceptBody();
  void EndGet();
  Routine CheckAndRename();
  Routine StatusCheck();
  /// Aborts the request when it stands still for too long.
  Routine WatchRequest(bool mayTimeOut);

  bool NetCheck(bool isGet);
  static int64_t CalcDownloadRange(int64_t currentLength, int64_t total);
  void SetJobStatus(EStatus status);
  void Fail(JobError reason);
  void FailRequest(bool isGet);
  void FailOnFile();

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
  double _movedAt = 0;            // the latest new byte; nothing comes while the player is away
  bool _mayBeCutByPause = false;  // phones close the lines of a game that rests: that is tried again unasked, once
};

/// A job that ends with whoever waits for it. What it has fetched stays for the next.
class OwnJob {
 public:
  explicit OwnJob(Ref<DownloadJob> job) : _job(job) {}
  OwnJob(const OwnJob&) = delete;
  ~OwnJob() {
    if (_job) _job->Destroy();
  }
  const Ref<DownloadJob>& operator*() const { return _job; }
  const Ref<DownloadJob>& operator->() const { return _job; }

 private:
  Ref<DownloadJob> _job;
};

}  // namespace Tessel::Network
