#pragma once

/// The saved player record.
class UserInfo {
 public:
  PROPERTY bool WillUseFirebase() const { return true; }

  std::string UDID;
};
