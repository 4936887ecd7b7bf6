#include "ui/behaviours/Destroyers.h"

void DestroyByQuality::OnWake() {
  if (Object() && ZELQualityGetting::Instance()->CurrentQuality() <= qualityRef) Object()->Destroy();
}

void DestroyOnPlay::OnWake() {
  if (Object()) Object()->Destroy();
}

void TestQuit::QuitApplication() { Application::Quit(0); }
