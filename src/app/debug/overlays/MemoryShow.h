#pragma once
#include "framework/Singleton.h"

/// Shows the device's memory, the memory that the game uses, and the free memory, in MB.
class MemoryShow : public MarlowFramework::Singleton<MemoryShow> {
 public:
  /// Returns the whole memory of the device, not that of the game.
  static float GetResidentMemory();
  static float GetUsedMemory();
  static float GetAvailableMemory();

 protected:
  void DrawGui() override;
};
