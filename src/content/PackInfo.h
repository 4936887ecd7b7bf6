#pragma once
#include "content/AssetBundleInfo.h"

/// A pack: files that are downloaded together. Each file name exists only once in a pack.
class PackInfo {
 public:
  /// Adds a file at the end. Replaces a file of the same name. Doesn't update the digest and the size of the pack.
  void AddBundle(Shared<AssetBundleInfo> bundle);
  /// Returns true if the pack contains a file with the same name and digest.
  bool Holds(const AssetBundleInfo& bundle) const;
  void ClearBundleList();
  void LoadInfo(XmlNode node);
  /// Writes the pack into `element`. Before that, sorts the files and updates the pack's digest and size.
  void SaveInfo(XmlNode element);
  void GeneratePackMd5Digest();
  void CalcPackTotalSize();

  std::string Name;
  std::string Md5;
  int64_t Size = 0;
  bool IsBlock = false;       // the player must wait for this pack; never stored
  bool IsDownloaded = false;  // all files were downloaded to this device at least once, so the pack is usable
  std::vector<Shared<AssetBundleInfo>> BundleInfoList;
  Table<std::string, Shared<AssetBundleInfo>> BundleInfoDict;
};
