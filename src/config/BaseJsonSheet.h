#pragma once

/// Base of the sheets whose fields are filled from a JSON document.
class BaseJsonSheet {
 public:
  virtual ~BaseJsonSheet() = default;
  virtual void Init() {}
  virtual void InitDictionary() {}
};
