#include "engine/draw/Display.h"

#include "engine/draw/Graphics.h"

namespace engine {
namespace {

constexpr float UsualDensity = 63;
struct Facts {
  int width = 1920, height = 1080, quality = 0;
  float pixelsPerCentimetre = UsualDensity;
} facts;

}  // namespace

int Display::Width() { return facts.width; }
int Display::Height() { return facts.height; }
float Display::PixelsPerCentimetre() { return facts.pixelsPerCentimetre; }
void Display::SetSize(int width, int height, float pixelsPerCentimetre) {
  facts.width = std::max(width, 1);
  facts.height = std::max(height, 1);
  facts.pixelsPerCentimetre = pixelsPerCentimetre > 0 ? pixelsPerCentimetre : UsualDensity;
}

std::string Display::GraphicsInterface() { return Graphics::Interface(); }
std::string Display::GraphicsDevice() { return Graphics::Renderer(); }

int Display::Quality() { return facts.quality; }
void Display::SetQuality(int level) { facts.quality = level; }

}  // namespace engine
