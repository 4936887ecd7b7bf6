#pragma once
#include "content/updates/HotUpdateFSMBase.h"
#include "content/updates/IHotUpdateController.h"
#include "engine/files/network/Http.h"

namespace MarlowFramework {

/// Fetches the list of patches and chooses the chain. Patches bring scripts, so all trust rests on the list's
/// signature: the list in turn names the digest of each archive.
class HotUpdateFSM_DownloadVersion : public HotUpdateFSMBase {
 public:
  explicit HotUpdateFSM_DownloadVersion(HotUpdateFSM& machine);
  void DoBeforeEntering(IFSMHost* host) override;

  using Patches = std::vector<HotUpdateVersionFileData>;
  /// None of a list that cannot be read.
  static Patches Parse(const std::string& list);
  /// The patches to take from this version on, in their order.
  static Patches ChainFrom(GameVersion version, const Patches& offered, IHotUpdateController& controller);

 private:
  void OnList(Ref<HttpTransfer> www, const std::string& error);
  void OnSignature(Ref<HttpTransfer> www, const std::string& error);
  void FailRequest(const std::string& error);
  void ReadList();

  std::string _query;  // the same for both, so that no cache pairs a new list with an old signature
  Bytes _list;
};

}  // namespace MarlowFramework
