#include "engine/draw/Display.h"

#include "engine/draw/Graphics.h"
#include "engine/files/Preferences.h"

namespace engine {
namespace {

constexpr float PhoneHeight = 6.8f;  // assumed height of the screen in centimetres, if the device doesn't report it
const std::string QualityEntry = "Display.Quality";
struct Facts {
  int width = 1920, height = 1080;
  float pixelsPerCentimetre = 1080 / PhoneHeight;
} facts;

}  // namespace

int Display::Width() { return facts.width; }
int Display::Height() { return facts.height; }
float Display::PixelsPerCentimetre() { return facts.pixelsPerCentimetre; }
void Display::SetSize(int width, int height, float pixelsPerCentimetre) {
  facts.width = std::max(width, 1);
  facts.height = std::max(height, 1);
  facts.pixelsPerCentimetre =
      pixelsPerCentimetre > 0 ? pixelsPerCentimetre : static_cast<float>(facts.height) / PhoneHeight;
}

std::string Display::GraphicsInterface() { return Graphics::OpenGLVersion(); }
std::string Display::GraphicsDevice() { return Graphics::Renderer(); }

int Display::Quality() { return Preferences::GetInt(QualityEntry); }
void Display::SetQuality(int level) { Preferences::SetInt(QualityEntry, level); }

}  // namespace engine
