#pragma once
#include "framework/SimpleSingleton.h"

class SceneSwitchMsgDataBase {
 public:
  virtual ~SceneSwitchMsgDataBase() = default;
};

struct SceneSwitchMsg {
  std::string FromScene;
  std::string UsingScene;
  Shared<SceneSwitchMsgDataBase> MsgData;
};

/// Passes data to a later scene. Stores one message per class, until ProcessOne() takes the message or its target scene
/// is left.
class SceneSwitchMessenger : public SimpleSingleton<SceneSwitchMessenger> {
 public:
  template <class T>
  void RaiseOne(const std::string& fromScene, const std::string& usingScene, Shared<T> msgData, bool overwrite) {
    if (msgData && (overwrite || !msgDic.Has(&typeid(T))))
      msgDic.Set(&typeid(T), {fromScene, usingScene, std::move(msgData)});
  }
  template <class T>
  Shared<T> PeekOne(const std::string& curScene, const std::string& fromScene) const {
    const SceneSwitchMsg* message = msgDic.Find(&typeid(T));
    if (!message || message->UsingScene != curScene) return nullptr;
    if (fromScene != AllScene && message->FromScene != fromScene) return nullptr;
    return std::static_pointer_cast<T>(message->MsgData);
  }
  /// Returns the message of class T from `fromScene` to `curScene`, and removes it. Returns null if there is none.
  template <class T>
  Shared<T> ProcessOne(const std::string& curScene, const std::string& fromScene) {
    Shared<T> data = PeekOne<T>(curScene, fromScene);
    if (data) CancelOne<T>();
    return data;
  }
  /// Returns the message of class T to `curScene`, from any scene.
  template <class T>
  Shared<T> PeekOneCurSceneAll(const std::string& curScene) const {
    return PeekOne<T>(curScene, AllScene);
  }
  /// Returns the message of class T to `curScene`, from any scene, and removes it.
  template <class T>
  Shared<T> ProcessOneCurSceneAll(const std::string& curScene) {
    return ProcessOne<T>(curScene, AllScene);
  }
  template <class T>
  void CancelOne() {
    msgDic.Remove(&typeid(T));
  }
  /// Removes all messages that satisfy `pred`, not only one.
  void CancelOneWhere(Callback<bool(const SceneSwitchMsg&)> pred);
  /// Removes all messages to this scene.
  void CancelOneWhereUsingSceneEqual(const std::string& usingScene);
  /// Removes all messages from this scene.
  void CancelOneWhereFromSceneEqual(const std::string& fromScene);

  static constexpr const char* AllScene = "AllScene";

 private:
  Table<const std::type_info*, SceneSwitchMsg> msgDic;
};
