#pragma once
#include "content/AssetBundleInfo.h"

/// Files that are downloaded together. A name stands once in the list and in the table, for the same file.
class PackInfo {
 public:
  /// In place of one of the same name, behind the others.
  void AddBundle(Shared<AssetBundleInfo> bundle);
  /// Whether it has a file of that name and digest.
  bool Holds(const AssetBundleInfo& bundle) const;
  void ClearBundleList();
  void LoadInfo(XmlNode node);
  /// Brings order, digest and size up to date first.
  void SaveInfo(XmlNode element);
  void GeneratePackMd5Digest();
  void CalcPackTotalSize();

  std::string Name;
  std::string Md5;
  int64_t Size = 0;
  bool IsBlock = false;  // the player waits for it; never stored
  bool IsWhole = false;  // on this device: all of it has come once, and serves until something newer has
  std::vector<Shared<AssetBundleInfo>> BundleInfoList;
  Table<std::string, Shared<AssetBundleInfo>> BundleInfoDict;
};
