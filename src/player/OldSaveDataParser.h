#pragma once

class OldSaveDataParser {
 public:
  static void CheckRepairData(const std::string&) {}  // TODO: makes the record that is missing.
};
