#include "engine/devices/Sound.h"

#include <set>

#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/devices/ServiceDesk.h"
#include "engine/devices/SoundBanks.h"
#include "engine/devices/SoundDevice.h"
#include "engine/devices/SoundMixer.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"

namespace engine {
namespace {

struct Playing {
  int voice;
  std::string sound;
  const SoundFacts* facts;
  Ref<SceneObject> emitter;

  bool EmitterGone() const { return emitter.Key() != 0 && !emitter; }
};

SoundProject ReadProject() {
  const std::string file = Paths::Streaming() + "/Sounds/sounds.json";
  if (!Files::Exists(file)) return {};
  try {
    return SoundProject::Read(Files::ReadText(file).value());
  } catch (const JsonError& error) {
    Log::Error("{}: {}", file, error.what());
    return {};
  }
}

/// All that sounds, from the first call to the end of the application.
class Stage {
 public:
  /// What became of it: "played", "silent" or "unknown".
  const char* Post(const std::string& event, Ref<SceneObject> emitter);
  void UnloadBank(std::string_view bank);
  void SetSuspended(bool value);
  void Step();
  void RenderAside(int frames);

  const SoundProject project = ReadProject();
  SoundBanks banks{project};
  SoundMixer mixer;
  std::unique_ptr<SoundDevice> device;
  bool suspended = false;

 private:
  bool Play(const std::string& sound, Ref<SceneObject> emitter);
  void Change(const SoundAction& action, int emitter);
  void SetMuted(const std::string& target, bool muted);
  bool Muted(const Playing& one) const { return _muted.contains(one.facts->kind) || _muted.contains(one.sound); }

  std::vector<Playing> _playing;
  std::set<std::string> _muted;    // kinds and sounds, also those that begin later
  std::set<std::string> _unknown;  // events, each told once
};

const char* Stage::Post(const std::string& event, Ref<SceneObject> emitter) {
  const auto* actions = project.events.Find(event);
  if (!actions) {
    if (_unknown.insert(event).second) Log::Warning("there is no sound event \"{}\"", event);
    return "unknown";
  }
  bool heard = true;
  for (const SoundAction& action : *actions) {
    if (action.act == SoundAct::Play)
      heard &= Play(action.target, emitter);
    else
      Change(action, emitter.Key());
  }
  return heard ? "played" : "silent";
}

bool Stage::Play(const std::string& sound, Ref<SceneObject> emitter) {
  auto clip = banks.Clip(sound);
  if (!clip) return false;
  Playing one{-1, sound, project.sounds.Find(sound), emitter};
  one.voice = mixer.Play(std::move(clip), one.facts->volume, one.facts->loops, Muted(one));
  if (one.voice < 0) return false;
  _playing.push_back(std::move(one));
  return true;
}

void Stage::Change(const SoundAction& action, int emitter) {
  if (action.act == SoundAct::Mute || action.act == SoundAct::Unmute)
    return SetMuted(action.target, action.act == SoundAct::Mute);
  for (const Playing& one : _playing) {
    const bool meant = one.facts->kind == action.target || (one.sound == action.target && one.emitter.Key() == emitter);
    if (!meant) continue;
    if (action.act == SoundAct::Stop)
      mixer.Stop(one.voice);
    else
      mixer.SetPaused(one.voice, action.act == SoundAct::Pause);
  }
}

void Stage::SetMuted(const std::string& target, bool muted) {
  if (muted)
    _muted.insert(target);
  else
    _muted.erase(target);
  for (const Playing& one : _playing) mixer.SetMuted(one.voice, Muted(one));
}

void Stage::UnloadBank(std::string_view bank) {
  banks.Unload(bank);
  for (const Playing& one : _playing)
    if (one.facts->loops && SoundProject::BankOf(one.sound) == bank) mixer.Stop(one.voice);
}

void Stage::SetSuspended(bool value) {
  suspended = value;
  if (device) device->SetPaused(value);
}

void Stage::Step() {
  for (const Playing& one : _playing)
    if (one.facts->loops && one.EmitterGone()) mixer.Stop(one.voice);
  std::erase_if(_playing, [this](const Playing& one) { return mixer.TakeBack(one.voice); });
  if (!device && !suspended) RenderAside(static_cast<int>(Clock::RealDelta() * SoundMixer::Rate));
}

/// Time passes for the sounds, and nobody hears them.
void Stage::RenderAside(int frames) {
  std::array<float, 2048> unheard;
  for (int left = frames * 2; left > 0; left -= static_cast<int>(unheard.size()))
    mixer.Render({unheard.data(), std::min(unheard.size(), static_cast<size_t>(left))});
}

std::unique_ptr<Stage> stage;
Stage& Open() {
  if (!stage) stage = std::make_unique<Stage>();
  return *stage;
}

void Write(std::string_view call, const Json& arguments = {}) { ServiceDesk::Write("Sound", call, arguments); }

std::string Path(Ref<SceneObject> emitter) { return emitter ? emitter->Path() : ""; }

}  // namespace

void sound::Post(std::string_view event, Ref<SceneObject> emitter) {
  const char* outcome = Open().Post(std::string(event), emitter);
  Write("Post", Json().Set("event", event).Set("emitter", Path(emitter)).Set("outcome", outcome));
}

void sound::Post(std::string_view event, Vector3 place) {
  const char* outcome = Open().Post(std::string(event), {});
  Write("Post", Json().Set("event", event).Set("place", ToJson(place)).Set("outcome", outcome));
}

void sound::LoadBank(std::string_view name) {
  Write("LoadBank", Json().Set("name", name));
  Open().banks.Load(name);
}

void sound::UnloadBank(std::string_view name) {
  Write("UnloadBank", Json().Set("name", name));
  Open().UnloadBank(name);
}

void sound::AddBaseFolder(std::string_view path) {
  Write("AddBaseFolder", Json().Set("path", path));
  Open().banks.AddBaseFolder(std::string(path));
}

sound::Result sound::LoadPackage(std::string_view name) {
  const Result result = Open().banks.LoadPackage(std::string(name)) ? Result::Success : Result::Failure;
  Write("LoadPackage", Json().Set("name", name).Set("result", static_cast<int>(result)));
  return result;
}

void sound::UnloadPackages() {
  Write("UnloadPackages");
  Open().banks.UnloadPackages();
}

// The project has nothing yet that follows these.

void sound::SetSwitch(std::string_view group, std::string_view value, Ref<SceneObject> emitter) {
  Write("SetSwitch", Json().Set("group", group).Set("value", value).Set("emitter", Path(emitter)));
}

void sound::SetState(std::string_view group, std::string_view value) {
  Write("SetState", Json().Set("group", group).Set("value", value));
}

void sound::SetParameter(std::string_view name, float value, Ref<SceneObject> emitter) {
  Write("SetParameter", Json().Set("name", name).Set("value", value).Set("emitter", Path(emitter)));
}

void sound::Suspend() {
  Write("Suspend");
  Open().SetSuspended(true);
}

void sound::Wake() {
  Write("Wake");
  Open().SetSuspended(false);
}

void sound::RenderOnce() {
  constexpr int Buffer = 1024;
  Write("RenderOnce");
  Stage& open = Open();
  if (!open.device || open.suspended) open.RenderAside(Buffer);
}

void sound::OpenDevice() {
  Stage& open = Open();
  open.device = SoundDevice::Open(open.mixer);
}

SoundMixer& sound::Mixer() { return Open().mixer; }

void sound::Step() {
  if (stage) stage->Step();
}

void sound::End() { stage = nullptr; }

}  // namespace engine
