#pragma once

/// Counts how often packs were offered on this device, by rule and by pack type. The counters are never reset.
struct PackShowRecord {
  static int GetConfigShowCount(const std::string& configName);
  static void IncreaseConfigShowCount(const std::string& configName);
  static int GetPackTypeShowCount(int packType);
  static void IncreasePackTypeShowCount(int packType);
};
