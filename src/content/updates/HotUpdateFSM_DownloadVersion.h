#pragma once
#include "content/updates/HotUpdateFSMBase.h"
#include "engine/files/network/Http.h"

namespace MarlowFramework {

/// Fetches the list of patches and chooses the chain. Patches bring scripts, so all trust rests on the list's
/// signature: the list in turn names the digest of each archive.
class HotUpdateFSM_DownloadVersion : public HotUpdateFSMBase {
 public:
  explicit HotUpdateFSM_DownloadVersion(HotUpdateFSM& machine);
  void DoBeforeEntering(IFSMHost* host) override;

 private:
  void OnList(Ref<HttpTransfer> www, const std::string& error);
  void OnSignature(Ref<HttpTransfer> www, const std::string& error);
  void FailRequest(const std::string& error);
  void ReadList();

  std::string _query;  // the same for both, so that no cache pairs a new list with an old signature
  Bytes _list;
};

}  // namespace MarlowFramework
