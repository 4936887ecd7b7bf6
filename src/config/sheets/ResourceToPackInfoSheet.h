#pragma once
#include "config/BaseJsonSheet.h"
#include "config/CSVData.h"

class ResourceToPackInfoData : public TamberUtils::CSVData {
 public:
  std::string ResourcePath;
  std::string AbPath;                     // bundle that contains the resource
  std::string PackName;                   // pack that contains the bundle
  std::vector<std::string> AbDependence;  // other bundles that this bundle needs
  std::string AssetPath;                  // path inside the bundle
  bool IsWwiseAudio = false;
};

/// Tells which bundle contains a resource that is downloaded, not installed with the game.
class ResourceToPackInfoSheet : public BaseJsonSheet {
 public:
  void InitDictionary() override;
  Shared<const ResourceToPackInfoData> GetResourceToPackInfoData(const std::string& ResourcePath) const;

  std::vector<Shared<ResourceToPackInfoData>> DataArray;
  Table<std::string, Shared<ResourceToPackInfoData>> DataDict;
};
