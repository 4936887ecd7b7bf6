#pragma once
#include "engine/files/text/Xml.h"

/// One file of a pack.
class AssetBundleInfo {
 public:
  void LoadInfo(XmlNode node);
  void SaveInfo(XmlNode element) const;

  std::string Name;
  std::string Md5;
  int64_t Size = 0;
  bool IsWwise = false;    // a sound package, else an asset bundle
  bool IsDirty = false;    // still to be fetched; never stored
  bool IsDamaged = false;  // on this device: of the right length, but with other bytes
};
