#include "content/SplitPackManager.h"

#include "content/GameVersion.h"
#include "engine/files/Paths.h"
#include "framework/ciphers/DigestUtility.h"
#include "framework/platform/DeviceUtility.h"
#include "net/IpConfig.h"

namespace {

/// One address for the whole run, also when a content update brings another sheet meanwhile.
class PackServer : public SimpleSingleton<PackServer> {
 public:
  void Init() override { root = IpConfig::CDN_ROOT() + "Packs/" + SplitPackManager::CDN_MODE + "/Android/"; }
  std::string root;
};

}  // namespace

const std::string& SplitPackManager::Constant::CDN_URL_ROOT() { return PackServer::Instance()->root; }

std::string SplitPackManager::Constant::PACK_URL_ROOT() {
  return CDN_URL_ROOT() + GameVersion::ProjectVersion().ToString() + "/";
}

std::string SplitPackManager::Constant::PACK_WWISE_URL_ROOT() { return PACK_URL_ROOT() + "Wwise/"; }

std::string SplitPackManager::Constant::LOCAL_PACK_ROOT() { return Paths::Persistent() + "/Packs"; }

std::string SplitPackManager::Constant::LOCAL_WWISE_PACK_ROOT() { return LOCAL_PACK_ROOT() + "/Wwise"; }

std::string SplitPackManager::Constant::LOCAL_WWISE_PACK_PATH_RW() { return LOCAL_PACK_ROOT() + "/LocalWwisePacks"; }

std::string SplitPackManager::Constant::LOCAL_WWISE_PACK_PATH() { return Paths::Streaming() + "/LocalWwisePacks"; }

std::string SplitPackManager::Constant::LOCAL_BUNDLE_PATH() {
  return DeviceUtility::IsAndroid() ? Paths::Data() + "!assets/LocalBundles" : Paths::Streaming() + "/LocalBundles";
}

std::string SplitPackManager::Constant::LOCAL_CONF_PATH() { return LOCAL_PACK_ROOT() + "/LocalPackInfo.xml"; }

// TODO: the list of packs will answer, once it is read.
bool SplitPackManager::IsLocalBundle(const std::string&) const { return false; }

std::string SplitPackManager::GenerateMd5FromBytes(const Bytes& bytes) { return DigestUtility::MD5(bytes); }
