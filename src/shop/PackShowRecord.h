#pragma once

/// How often this device was offered something, by rule and by pack type. Nothing resets it.
struct PackShowRecord {
  static int GetConfigShowCount(const std::string& configName);
  static void IncreaseConfigShowCount(const std::string& configName);
  static int GetPackTypeShowCount(int packType);
  static void IncreasePackTypeShowCount(int packType);
};
