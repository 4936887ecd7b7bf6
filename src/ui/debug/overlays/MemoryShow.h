#pragma once
#include "framework/Singleton.h"

/// The device's memory, what this program uses, and what is free, in MB.
class MemoryShow : public MarlowFramework::Singleton<MemoryShow> {
 public:
  static float GetResidentMemory();
  static float GetUsedMemory();
  static float GetAvailableMemory();

 protected:
  void DrawGui() override;
};
