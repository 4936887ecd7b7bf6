#include "framework/TypeUtility.h"

int64_t TypeUtility::Find(const TypeInfo& type, const std::string& s, bool isCaseSensitive) {
  std::string sought = isCaseSensitive ? s : ToLower(s);
  std::optional<int64_t> found;  // the lowest value, if several names differ only in case
  for (const Enumerator& member : type.enumerators) {
    if ((isCaseSensitive ? member.name == sought : ToLower(member.name) == sought) && (!found || member.value < *found))
      found = member.value;
  }
  return found.value_or(0);
}
