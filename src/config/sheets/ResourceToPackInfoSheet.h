#pragma once
#include "config/BaseJsonSheet.h"
#include "config/CSVData.h"

class ResourceToPackInfoData : public TamberUtils::CSVData {
 public:
  std::string ResourcePath;
  std::string AbPath;                     // the bundle that holds it
  std::string PackName;                   // the pack that holds the bundle
  std::vector<std::string> AbDependence;  // other bundles that this one needs
  std::string AssetPath;                  // inside of the bundle
  bool IsWwiseAudio = false;
};

/// Where a resource lies that is not installed with the game.
class ResourceToPackInfoSheet : public BaseJsonSheet {
 public:
  void InitDictionary() override;
  Shared<const ResourceToPackInfoData> GetResourceToPackInfoData(const std::string& ResourcePath) const;

  std::vector<Shared<ResourceToPackInfoData>> DataArray;
  Table<std::string, Shared<ResourceToPackInfoData>> DataDict;
};
