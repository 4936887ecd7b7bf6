#pragma once
#include "engine/files/text/Xml.h"

/// A file of a downloadable pack: an asset bundle or a sound package.
class AssetBundleInfo {
 public:
  void LoadInfo(XmlNode node);
  void SaveInfo(XmlNode element) const;

  std::string Name;
  std::string Md5;
  int64_t Size = 0;
  bool IsWwise = false;    // true: a sound package; false: an asset bundle
  bool IsDirty = false;    // must still be downloaded; never stored
  bool IsDamaged = false;  // the file on this device has the right length, but damaged content
};
