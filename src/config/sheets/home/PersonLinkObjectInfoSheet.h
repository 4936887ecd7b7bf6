#pragma once
#include "config/RowSheet.h"

class PersonLinkObjectInfoData : public TamberUtils::CSVData {
 public:
  std::string LinkId;
  std::vector<std::string> ObjectName;             // an object, its bone, the next object, its bone
  std::vector<std::string> AnimationReplaceArray;  // old:new, while it is held
};

/// What a person can hold.
class PersonLinkObjectInfoSheet : public KeyedSheet<PersonLinkObjectInfoData, &PersonLinkObjectInfoData::LinkId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Person/PersonLinkObjectInfo";
  PersonLinkObjectInfoSheet() : KeyedSheet(CONFIG_PATH, 64) {}

  Shared<const PersonLinkObjectInfoData> GetPersonLinkObjectInfoData(const std::string& LinkId) const;
};
