#pragma once
#include "app/DataHold.h"
#include "app/Options.h"
#include "app/PlayedTime.h"
#include "engine/draw/Window.h"

/// The running game, from its first scene to its last frame.
class Game {
 public:
  /// Throws AlreadyRunning.
  explicit Game(Options options);
  ~Game();
  /// The program's exit code.
  int Run();

 private:
  void OnError(const std::string& name, const std::string& reason, const std::string& stack);
  void OnLine(const std::string& text, const std::string& stack, LogKind kind);
  bool WasExpected(const std::string& text);
  void NoteError(std::string text);
  void Begin();
  /// For scripts: the player leaves the game for so long.
  void LieAside(int seconds);
  Routine RunFile();
  void OnLastFrame();
  void End(int code);
  bool IsJudged() const { return _byItself || !_options.run.empty(); }
  int Verdict();
  void LeavePicture();
  /// Waits until the frame has had its time; false when it is late.
  bool KeepPace();
  double SinceLast();
  double OffscreenFrame();

  Options _options;
  DataHold _hold;  // before anything is read or written there
  Window _window;
  std::shared_ptr<PlayedTime> _time;  // offscreen
  RoutineHost _script;
  bool _byItself;  // nobody watches and no script leads
  bool _photographed = false;
  int _errors = 0;
  std::string _lastError;
  std::vector<std::string> _expected;  // parts of the texts of errors that are still to come
  std::vector<std::string> _allowed;   // of those that may come, and as often as they like
  double _last = 0;                    // when the last frame began
  double _beat = 0;                    // when the next frame is to be shown
};
