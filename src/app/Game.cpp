#include "app/Game.h"

#include <chrono>
#include <cstdio>
#include <thread>

namespace {

constexpr int Width = 540, Height = 960;
constexpr double LongestFrame = 0.1;  // a stall must not fire seconds of timers at once
constexpr double OffscreenFrame = 1.0 / 60;
constexpr int FramesByItself = 300;

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

}  // namespace

Game::Game(Options options)
    : _options(std::move(options)),
      _window("Tessel", Width, Height, _options.offscreen),
      _byItself(_window.Offscreen() && _options.run.empty()) {
  if (_byItself && _options.frames == 0) _options.frames = FramesByItself;
  if (_byItself && _options.shot.empty()) _options.shot = "shots/play.png";
  Application::Start({.persistentFolder = _options.data});
  Application::Errors.Add({this, &Game::OnError});
  Application::AddStep(FramePhase::Draw, "the backdrop", [this] { _backdrop.Draw(); });
}

Game::~Game() {
  Application::End();
  Application::Errors.Remove({this, &Game::OnError});
}

int Game::Run() {
  double last = Now();
  for (int frame = 1; !Application::ExitCode(); ++frame) {
    _window.TakeEvents(Application::Paused() ? 0.1 : 0);
    if (frame == _options.frames) Application::Quit(0);
    double now = Now(), passed = now - std::exchange(last, now);
    Application::Frame(_window.Offscreen() ? OffscreenFrame : std::min(passed, LongestFrame));
    if (Application::ExitCode() && !_options.shot.empty()) LeavePicture();
    if (!_window.Offscreen()) KeepPace(now);
    _window.Show();
  }
  if (_byItself && _errors > 0) printf("%d errors; the log tells\n", _errors);
  return _byItself && _errors > 0 ? 1 : *Application::ExitCode();
}

void Game::OnError(const std::string&, const std::string&, const std::string&) { ++_errors; }

void Game::LeavePicture() const {
  if (_window.Save(_options.shot)) printf("Picture: %s\n", _options.shot.c_str());
}

void Game::KeepPace(double started) const {
  constexpr double Early = 0.002;  // the display's own beat does the rest
  double rest = started + 1.0 / Application::TargetFrameRate() - Early - Now();
  if (rest > 0) std::this_thread::sleep_for(std::chrono::duration<double>(rest));
}
