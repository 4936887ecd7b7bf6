#pragma once
#include "config/CSVData.h"

/// A resource that a patch or a pack provides. AssetBundleName is empty if the resource is a plain file.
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

/// A resource of a patch, with the folder of that patch.
class HotUpdateVersionPatchData {
 public:
  std::string ToString() const;

  std::string VersionPatchFolder;
  ::HotUpdatePatchData HotUpdatePatchData;
};
