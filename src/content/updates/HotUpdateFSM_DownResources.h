#pragma once
#include "content/packs/DownloadJob.h"
#include "content/updates/HotUpdateFSMBase.h"

namespace MarlowFramework {

/// Downloads, checks and unpacks the patches one after the other. A partial download is continued at the next start,
/// because on a slow connection one session may not be enough.
class HotUpdateFSM_DownResources : public HotUpdateFSMBase {
 public:
  explicit HotUpdateFSM_DownResources(HotUpdateFSM& machine);
  void DoBeforeEntering(IFSMHost* host) override;
  void Reason(IFSMHost* host) override;
  /// Deletes the downloads of earlier sessions, except the archives of the patches in `chain`.
  static void DeleteDownloadsExcept(const std::vector<HotUpdateVersionFileData>& chain);

 private:
  const HotUpdateVersionFileData& CurrentPatch() const;
  void StartArchiveDownload();
  bool TryRetryDownload();
  void FailDownload();
  void OnArchiveDownloaded();
  void OnUnpacked(bool succeeded);

  std::optional<Tessel::Network::ScopedDownloadJob> _job;  // set while an archive is being downloaded
  int64_t _bytesAtLastError = 0;  // downloaded bytes at the last error; -1 after the network was lost
  size_t _unpacked = 0;           // number of unpacked patches
};

}  // namespace MarlowFramework
