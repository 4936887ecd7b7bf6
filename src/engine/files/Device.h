#pragma once
#include <string>

namespace engine {

/// What the device and the installed program say of themselves. Screen and graphics: Display.
struct DeviceFacts {
  std::string Id;  // the guest's account: the same at every start, also after all preferences were deleted
  std::string OperatingSystem;
  std::string Name;
  std::string Model;
  std::string Type;  // "Desktop" or "Handheld"
  std::string Processor;
  std::string Language;  // two upper-case letters
  std::string EngineVersion;
  std::string ProductName;
  std::string PackageId;
  std::string AppVersion;  // "a.b.c"
  int MemoryMb = 0;
  int ProcessorCount = 0;
  int ProcessorMhz = 0;
};

struct Device {
  static const DeviceFacts& Facts();
  /// The program's own facts, at start. The device's id depends on the product: two games are two guests.
  static void SetProduct(const std::string& name, const std::string& packageId, const std::string& version);
  /// Stands in where the system has no name for the device: that of the host is no name, for many share it. It is made
  /// once, and kept beside the player's preferences.
  static std::string MadeId();
  /// In place of what the device says.
  static void SetFacts(DeviceFacts facts);

  static int UsedMemoryMb();  // by this program
  static int FreeMemoryMb();  // of the device

  static void SetClipboard(const std::string& text);
  /// Hands it to the system's handler. False, with a log line, for all but http, https and market.
  static bool OpenUrl(const std::string& url);
};

}  // namespace engine
