#pragma once
#include "engine/script/ScriptFunction.h"
#include "engine/script/ScriptTable.h"

namespace Tessel::Lua {

enum class LuaScriptMode { PlainText, DESCrypto };

/// Hosts the game's scripts, and is the door through which code reaches their panels and events. The static calls need
/// no host: while no script has defined the function behind one, it does nothing and gives false or none. A function
/// that was found once stays, so a patch replaces what it calls, not the function itself.
class LuaManager : public Component {
 public:
  enum class EProcessParentPanelType { None, ReShow, Destroy };

  /// The first question makes it, and runs "basic".
  PROPERTY static Ref<LuaManager> Instance();
  /// Forgets every script, and the host with them: the next question begins anew.
  static void Forget();
  PROPERTY static ScriptTable Global();
  /// In Lua an environment is the table of its globals.
  PROPERTY static ScriptTable EnvInstance();
  PROPERTY std::string EnvPath() const;

  // ---- Running scripts.
  /// Comes through the asset manager, so that patches reach it. A script that nobody has is an error.
  ScriptResults DoFile(const std::string& fileName, ScriptTable env = {});
  ScriptResults DoString(const std::string& text, const std::string& chunkName = "chunk", ScriptTable env = {});
  /// For scripts: an error in the step is logged and reported, and the caller goes on.
  static void RunGuarded(Callback<void()> step);
  /// The scripts that wait for the content update.
  void DoPatchDone();
  /// What finds modules among the assets. The ending is part of it.
  Callback<std::optional<Bytes>(std::string)> GenPlainTextLuaLoader(const std::string& fileExtension);
  Callback<std::optional<Bytes>(std::string)> GenCustomLoader(const std::string& fileExtension);
  /// There is none: the asset manager keeps what was read.
  void ClearScriptCache() {}
  void GetRealPath(std::string& fileName, const std::string& fileExtension) const;
  /// The globals stand behind it either way.
  static ScriptTable NewTable(bool setGlobalEnv = false);
  static void SafeDisposeLuaTable(ScriptTable& table);

  // ---- Events and panels.
  static void FireLuaEvent(const std::string& eventName, const ScriptTable& data = {});
  static Ref<Transform> OpenLuaPanel(const std::string& panelType, const ScriptTable& data = {});
  /// An error before the scripts are there.
  static std::string GetUIPrefabPath(const std::string& panelType);
  static void WarmUpLuaPanel(const std::string& panelType, const ScriptTable& data = {});
  static bool IsPanelExist(const std::string& panelType);
  static void ClosePanel(const std::string& panelType);
  static void SetLoadingCallBack(const std::string& fromScene, const std::string& toScene,
                                 Callback<void()> onLoadingStart);
  static void LockUI(const std::string& lockName = "");
  static void UnLockUI(const std::string& lockName = "");
  static bool CanClick();
  /// Whether a panel was closed.
  static bool PopTopPanel();
  static bool HaveTopPanel();
  /// An error before the scripts are there.
  static void SetBarStatusAccordingToUIAppearance(bool lockUIAppearance, bool moveLock);
  static bool GetUIAppearance();

  // ---- Into a panel's own table; an error when it lacks the function.
  static void OpenSubPopPanel(const ScriptTable& luaSelf, const std::string& panelType, const ScriptTable& panelData,
                              bool isHideSelf);
  static void ProcessParentPopPanel(const ScriptTable& luaSelf, EProcessParentPanelType processParentPanelType);

  /// table:name(arguments). An error when the table or its function is missing.
  template <class... A>
  static ScriptResults CallMethod(const ScriptTable& table, const char* name, const A&... arguments) {
    return MethodOf(table, name).Call(table, arguments...);
  }

  static constexpr const char* LUA_FILE_EXTENSION_OFFICIAL = ".lua";
  static constexpr const char* LUA_FILE_EXTENSION_TXT = ".lua.txt";
  static constexpr const char* LUA_FILE_EXTENSION_BYTES = ".lua.bytes";
  LuaScriptMode luaScriptMode = LuaScriptMode::DESCrypto;

 protected:
  void OnWake() override;
  void OnFrame() override;

 private:
  static ScriptFunction MethodOf(const ScriptTable& table, const std::string& name);
  void InitPackagePath();
  std::optional<Bytes> LoadPlain(std::string module);
  std::optional<Bytes> LoadEnciphered(std::string module);
  static std::optional<Bytes> Find(const std::string& path, const std::string& module);

  static constexpr float GC_INTERNAL = 1;
  static inline Ref<LuaManager> _instance;
  static inline OrderedSet<std::string> _modules;  // that were asked for and found
  float lastGCTime = 0;
};

}  // namespace Tessel::Lua
