#pragma once
#include "content/packs/DownloadJob.h"
#include "content/updates/HotUpdateFSMBase.h"

namespace MarlowFramework {

/// Fetches, checks and unpacks the patches of the chain, one after the other. What has come of an archive stays for the
/// next start: on a slow line one start is not enough.
class HotUpdateFSM_DownResources : public HotUpdateFSMBase {
 public:
  explicit HotUpdateFSM_DownResources(HotUpdateFSM& machine);
  void DoBeforeEntering(IFSMHost* host) override;
  void Reason(IFSMHost* host) override;
  /// Of what earlier starts have left.
  static void DeleteDownloadsBut(const std::vector<HotUpdateVersionFileData>& chain);

 private:
  const HotUpdateVersionFileData& TargetPatch() const;
  void Download();
  bool TriesAgain();
  void FailDownload();
  void OnArchive();
  void OnUnpacked(bool succeeded);

  std::optional<Tessel::Network::OwnJob> _job;  // until the archive is there
  int64_t _come = 0;                            // bytes of it at the last error
  size_t _unpacked = 0;                         // patches of the chain
};

}  // namespace MarlowFramework
