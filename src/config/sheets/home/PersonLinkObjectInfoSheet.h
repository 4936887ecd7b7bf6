#pragma once
#include "config/RowSheet.h"

class PersonLinkObjectInfoData : public TamberUtils::CSVData {
 public:
  std::string LinkId;
  std::vector<std::string> ObjectName;             // pairs: an object and the bone that it is attached to
  std::vector<std::string> AnimationReplaceArray;  // "OLD:NEW": replaces animations while the person holds the objects
};

/// Sets of objects that a person can hold.
class PersonLinkObjectInfoSheet : public KeyedSheet<PersonLinkObjectInfoData, &PersonLinkObjectInfoData::LinkId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Person/PersonLinkObjectInfo";
  PersonLinkObjectInfoSheet() : KeyedSheet(CONFIG_PATH, 64) {}

  Shared<const PersonLinkObjectInfoData> GetPersonLinkObjectInfoData(const std::string& LinkId) const;
};
