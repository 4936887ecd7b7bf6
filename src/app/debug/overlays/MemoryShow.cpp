#include "app/debug/overlays/MemoryShow.h"

#include "engine/draw/Display.h"
#include "engine/files/Device.h"
#include "engine/files/text/Text.h"
#include "engine/ui/Gui.h"

float MemoryShow::GetResidentMemory() { return Device::Facts().MemoryMb; }
float MemoryShow::GetUsedMemory() { return Device::ProcessMemoryMb(); }
float MemoryShow::GetAvailableMemory() { return Device::FreeMemoryMb(); }

void MemoryShow::DrawGui() {
  gui::Style style;
  style.colour = {0, 0.3f, 1, 1};
  style.fontSize = std::floor(Display::Height() * 0.028f);
  gui::Label({style.fontSize * 15, 0, 200, 200},
             Format("MEM:{0:0.000}/{1:0.000}/{2:0.000}", GetResidentMemory(), GetUsedMemory(), GetAvailableMemory()),
             style);
}
