#pragma once
#include "config/CSVData.h"

/// A resource that a bundle carries, in a content update or in a pack.
class HotUpdatePatchData : public TamberUtils::CSVData {
 public:
  void ParseData(int64_t index, int fieldCount, const std::vector<std::string>& headers,
                 const std::vector<std::string>& values) override;
  std::optional<std::string> GetPrimaryKeyValue() const override;
  std::string ToString() const;

  std::string ResourcePath;
  std::string AssetBundleName;
  std::vector<std::string> DependendABName;
};

/// The same with the folder of the update that brought it.
class HotUpdateVersionPatchData {
 public:
  std::string ToString() const;

  std::string VersionPatchFolder;
  ::HotUpdatePatchData HotUpdatePatchData;
};
