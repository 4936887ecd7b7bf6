#include "app/debug/overlays/TesselProfileHelper.h"

void TesselProfileHelper::OnFirstFrame() { EnableProfiler(); }

void TesselProfileHelper::EnableProfiler() {
  for (const Ref<SceneObject>& tool : {Reporter, FPSShow, GoldenFinger, ScreenLogShow}) tool->SetActive(true);
  Object()->KeepAcrossScenes();
}

void TesselProfileHelper::TesselProfileHelperInit() { Log::SetMinimumKind(LogKind::Error); }
