#pragma once
#include <string>

namespace engine {

/// What the device and the installed program say of themselves. Screen and graphics: Display.
struct DeviceFacts {
  std::string Id;  // the guest's account: the same at every start, also after all preferences were deleted
  std::string OperatingSystem;
  std::string Name;
  std::string Model;
  std::string Type;  // "Handheld" or "Desktop"
  std::string Processor;
  std::string EngineVersion;
  std::string AppVersion;  // "a.b.c"
  std::string ProductName;
  std::string PackageId;
  std::string Language;  // two upper-case letters
  int MemoryMb = 0;
  int ProcessorCount = 0;
  int ProcessorMhz = 0;
};

struct Device {
  static const DeviceFacts& Facts();
  /// At start, or by a test.
  static void SetFacts(DeviceFacts facts);
  static int UsedMemoryMb();  // by this process
  static int FreeMemoryMb();  // of the device

  static void SetClipboard(const std::string& text);
  /// Hands the address to the system's handler. False, and a log line, for all but http, https and market.
  static bool OpenUrl(const std::string& url);
};

}  // namespace engine
