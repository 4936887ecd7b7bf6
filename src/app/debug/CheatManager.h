#pragma once
#include "app/debug/CheatWindow.h"
#include "framework/SimpleSingleton.h"

class CheatManager;

class ICheatHandler {
 public:
  virtual ~ICheatHandler() = default;
  virtual void Init(Ref<CheatManager> manager) = 0;
};

/// Does nothing in this edition.
class ZelCheatHandle : public ICheatHandler {
 public:
  void Init(Ref<CheatManager>) override {}
};

/// Contains all debug windows. Each part of the game adds its own tools. Players can't open these windows.
class CheatManager : public SimpleSingleton<CheatManager> {
 public:
  static constexpr const char* MainWindowName = "Main";
  static constexpr const char* MainPanelCheatPath = "Cheat/PanelCheatMain";
  static constexpr const char* MinorPanelCheatPath = "Cheat/PanelCheatMinor";

  Ref<CheatTask> AddMainTask(const std::string& title) { return AddTask(MainWindowName, title); }
  Ref<CheatTask> AddTask(const std::string& windowName, const std::string& title);
  /// Creates the window if it doesn't exist.
  Ref<CheatWindow> GetWindow(const std::string& windowName);
  void ShowMainWindow() { ShowWindow(MainWindowName); }
  /// Does nothing here: the testers' script overrides this function.
  void ShowWindow(const std::string& windowName);
  void CloseWindow(const std::string& windowName);
  /// Does nothing.
  static void ShowTesselProfiler() {}

  Table<std::string, Ref<SceneObject>> _windowPanelDict;

 private:
  Table<std::string, std::unique_ptr<CheatWindow>> _windowDict;
  std::unique_ptr<ICheatHandler> _handler = std::make_unique<ZelCheatHandle>();
};
