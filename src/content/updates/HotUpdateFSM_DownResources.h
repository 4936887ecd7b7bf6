#pragma once
#include "content/updates/HotUpdateFSMBase.h"
#include "engine/files/network/Http.h"

namespace MarlowFramework {

/// Fetches, checks and unpacks the patches of the chain, one after the other.
class HotUpdateFSM_DownResources : public HotUpdateFSMBase {
 public:
  explicit HotUpdateFSM_DownResources(HotUpdateFSM& machine);
  void DoBeforeEntering(IFSMHost* host) override;

 private:
  const HotUpdateVersionFileData& TargetPatch() const;
  void Download();
  void OnArchive(Ref<HttpTransfer> www, const std::string& error);
  void OnUnpacked(bool succeeded);

  size_t _unpacked = 0;  // patches of the chain
};

}  // namespace MarlowFramework
