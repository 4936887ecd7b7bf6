#include "home/scene/night/NightBrightField.h"

#include "engine/draw/Layers.h"
#include "engine/draw/SpriteDrawing.h"

const NightBrightField::Config NightBrightField::Default;

void NightBrightField::OnWake() { Object()->SetLayer(Layers::Number("RegionNight")); }

const std::vector<int>& NightBrightField::States() {
  _states.resize(Facilities.size());
  return _states;
}

void NightBrightField::RefreshCurrentState(const std::string& facilityId, bool isOn) {
  auto lamp = std::ranges::find(Facilities, facilityId);
  if (facilityId.empty() || lamp == Facilities.end()) return;
  _states.resize(Facilities.size());  // don't call States() here, because scripts may override it
  _states[lamp - Facilities.begin()] = isOn;
  size_t look = MergeIndex();
  RefreshCurrentState(look < NightConfigs.size() ? NightConfigs[look] : Default);
}

void NightBrightField::RefreshCurrentState(const Config& cfg) {
  Ref<SpriteDrawing> light = Object()->Get<SpriteDrawing>();
  if (!light) return;
  light->SetEnabled(cfg.Visible);
  if (!cfg.Visible) return;
  Vector3 angles = GetTransform()->LocalAngles();
  GetTransform()->SetLocalAngles({angles.x, angles.y, cfg.Rotation});
  GetTransform()->SetLocalScale({cfg.Size.x, cfg.Size.y, 1});
  light->SetTint(cfg.TintColor);
}

int NightBrightField::MergeIndex() const {
  int index = 0;
  for (size_t lamp = 0; lamp < _states.size() && lamp < 31; ++lamp) index |= _states[lamp] << lamp;
  return index;
}

void NightBrightField::ClearStatus() {
  _states.clear();
  RefreshCurrentState(Default);
}
