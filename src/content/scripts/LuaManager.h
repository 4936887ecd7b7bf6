#pragma once
#include "engine/script/ScriptFunction.h"
#include "engine/script/ScriptTable.h"

namespace Tessel::Lua {

enum class LuaScriptMode { PlainText, DESCrypto };

/// Runs the game's scripts, and gives C++ code access to their panels and events. The static functions work without an
/// instance. As long as a script function that they call isn't loaded, most of them do nothing and return false or
/// null. C++ looks up each script function once and caches it. So a hot fix can't replace this function later, only
/// other functions that it calls.
class LuaManager : public Component {
 public:
  enum class EProcessParentPanelType { None, ReShow, Destroy };

  /// The first call creates the instance and runs the script "basic".
  PROPERTY static Ref<LuaManager> Instance();
  /// Unloads all scripts and destroys the instance. The next call of Instance() starts again.
  static void Forget();
  PROPERTY static ScriptTable Global();
  /// Returns the same table as Global(), because in Lua the environment is the table of the global variables.
  PROPERTY static ScriptTable EnvInstance();
  PROPERTY std::string EnvPath() const;

  // ---- Running scripts.
  /// Loads the script with GameAssetManager, so that content updates can replace it. Throws if the script doesn't
  /// exist.
  ScriptResults DoFile(const std::string& fileName, ScriptTable env = {});
  ScriptResults DoString(const std::string& text, const std::string& chunkName = "chunk", ScriptTable env = {});
  /// Lets scripts call `step` safely: an error is logged and reported, and the caller continues.
  static void RunGuarded(Callback<void()> step);
  /// Runs the scripts that must wait for the content update.
  void DoPatchDone();
  /// These functions return a loader that finds Lua modules among the assets. fileExtension is ignored.
  Callback<std::optional<Bytes>(std::string)> GenPlainTextLuaLoader(const std::string& fileExtension);
  Callback<std::optional<Bytes>(std::string)> GenCustomLoader(const std::string& fileExtension);
  /// Does nothing: GameAssetManager caches the scripts.
  void ClearScriptCache() {}
  /// Changes `fileName` to a path with slashes, and replaces its script extension with `fileExtension`.
  void GetRealPath(std::string& fileName, const std::string& fileExtension) const;
  /// Returns a new table from which scripts can also read the global variables. setGlobalEnv is ignored.
  static ScriptTable NewTable(bool setGlobalEnv = false);
  static void SafeDisposeLuaTable(ScriptTable& table);

  // ---- Events and panels.
  static void FireLuaEvent(const std::string& eventName, const ScriptTable& data = {});
  static Ref<Transform> OpenLuaPanel(const std::string& panelType, const ScriptTable& data = {});
  /// Throws if the scripts are not loaded yet.
  static std::string GetUIPrefabPath(const std::string& panelType);
  static void WarmUpLuaPanel(const std::string& panelType, const ScriptTable& data = {});
  static bool IsPanelExist(const std::string& panelType);
  static void ClosePanel(const std::string& panelType);
  static void SetLoadingCallBack(const std::string& fromScene, const std::string& toScene,
                                 Callback<void()> onLoadingStart);
  static void LockUI(const std::string& lockName = "");
  static void UnLockUI(const std::string& lockName = "");
  static bool CanClick();
  /// Handles the back key: closes the topmost panel, or returns to the home scene. Returns false if neither is
  /// possible.
  static bool PopTopPanel();
  static bool HaveTopPanel();
  /// If lockUIAppearance is true, hides the bars. If moveLock is true, they slide. Throws if no scripts are loaded yet.
  static void SetBarStatusAccordingToUIAppearance(bool lockUIAppearance, bool moveLock);
  /// Returns true if a lock hides the bars of the home scene.
  static bool GetUIAppearance();

  // ---- Functions of a panel's script. They throw if the script doesn't have the function.
  static void OpenSubPopPanel(const ScriptTable& luaSelf, const std::string& panelType, const ScriptTable& panelData,
                              bool isHideSelf);
  /// Closes the parent panel if the type is Destroy. Does nothing for other types.
  static void ProcessParentPopPanel(const ScriptTable& luaSelf, EProcessParentPanelType processParentPanelType);

  /// Calls table:name(arguments). Throws if the table or the function doesn't exist.
  template <class... A>
  static ScriptResults CallMethod(const ScriptTable& table, const char* name, const A&... arguments) {
    return GetMethodOrThrow(table, name).Call(table, arguments...);
  }

  static constexpr const char* LUA_FILE_EXTENSION_OFFICIAL = ".lua";
  static constexpr const char* LUA_FILE_EXTENSION_TXT = ".lua.txt";
  static constexpr const char* LUA_FILE_EXTENSION_BYTES = ".lua.bytes";
  LuaScriptMode luaScriptMode = LuaScriptMode::DESCrypto;

 protected:
  void OnWake() override;
  void OnFrame() override;

 private:
  static ScriptFunction GetMethodOrThrow(const ScriptTable& table, const std::string& name);
  void InitPackagePath();
  std::optional<Bytes> LoadPlain(std::string module);
  std::optional<Bytes> LoadDecrypted(std::string module);
  static std::optional<Bytes> Find(const std::string& path, const std::string& module);

  static constexpr float GC_INTERNAL = 1;
  static inline Ref<LuaManager> _instance;
  static inline OrderedSet<std::string> _modules;  // names of all loaded modules
  float lastGCTime = 0;
};

}  // namespace Tessel::Lua
