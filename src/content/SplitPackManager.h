#pragma once
#include "framework/SimpleSingleton.h"

/// Which packs of content there are, and which of them the device has.
class SplitPackManager : public SimpleSingleton<SplitPackManager> {
 public:
  /// Where packs lie, on the content server and on the device.
  struct Constant {
    PROPERTY static const std::string& CDN_URL_ROOT();  // taken at the first question: the address stands in a sheet
    PROPERTY static std::string PACK_URL_ROOT();
    PROPERTY static std::string PACK_WWISE_URL_ROOT();
    PROPERTY static std::string LOCAL_PACK_ROOT();
    PROPERTY static std::string LOCAL_WWISE_PACK_ROOT();
    PROPERTY static std::string LOCAL_WWISE_PACK_PATH_RW();
    PROPERTY static std::string LOCAL_WWISE_PACK_PATH();
    PROPERTY static std::string LOCAL_BUNDLE_PATH();
    PROPERTY static std::string LOCAL_CONF_PATH();
    static constexpr const char* LOCAL_PACK_RES_PATH = "Packs";
  };
  static constexpr const char* CDN_MODE = "Release";
  static constexpr const char* EnableXmlKey = "Enabled_v2";
  static inline bool IsEnable = true;

  /// Whether a bundle is installed with the package.
  bool IsLocalBundle(const std::string& bundleName) const;
  // TODO: looks at the device, once packs are downloaded.
  bool CheckPackIntegrity(const std::string&) const { return true; }
  static std::string GenerateMd5FromBytes(const Bytes& bytes);

  /// Puts the sound packages that are installed with the game in their place, and lets all packages be loaded anew.
  Routine DoWwiseAfterSplitPackDone();
  Routine MoveWwiseToPersistentPath();
  Routine MoveWwiseToPersistentPath(std::string pckName);
};
