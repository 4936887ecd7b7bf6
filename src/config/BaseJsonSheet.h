#pragma once

/// Base class of the sheets that are loaded from a JSON document. The members of the JSON have the names of the fields.
class BaseJsonSheet {
 public:
  virtual ~BaseJsonSheet() = default;
  /// Called last: after the fields have been read from the JSON, and after InitDictionary().
  virtual void Init() {}
  virtual void InitDictionary() {}
};
