#pragma once
#include "content/scripts/Injection.h"
#include "engine/script/ScriptFunction.h"

namespace engine {
class Button;
class Image;
class PlainText;
class RawImage;
class Rectangle;
class RichText;
class TextInput;
}  // namespace engine
class ImageEx;

namespace Tessel::Lua {

/// A component whose logic is written in Lua. The script gets a table with the controls, objects and parameters of the
/// prefab. Its functions, such as Awake() and Update(), are called if they exist.
class LuaBehaviour : public Component {
 public:
  virtual void InitWithData(const ScriptTable& data);
  void OnShow();
  void WarmUp();

  ScriptTable GetLuaInstance() const;
  /// Returns the global environment. SetLuaEnv() has no effect.
  PROPERTY ScriptTable luaEnv() const;
  void SetLuaEnv(const ScriptTable&) {}
  /// Returns an object from the table that the prefab passes to the script, or null.
  Ref<SceneObject> GetGameObject(const std::string& name) const;
  /// Returns a value from the table that the prefab passes to the script.
  template <class T>
  T Get(const std::string& name) const {
    return scriptEnv.Get<T>(name);
  }
  template <class T>
  T GetFromLuaInstance(const std::string& name) const {
    return luaIns.Get<T>(name);
  }
  std::vector<Ref<Transform>> GetChildren() const;
  std::vector<Ref<Transform>> GetChildrenOf(Ref<Transform> parent) const;
  /// Returns the path from this object to the transform, without this object's name. If the transform is not below this
  /// object, the path starts at the root.
  std::string FindHierarchy(Ref<Transform> transform) const;
  /// Sets scriptName to "UI." and the name of the object, even if it already has a value.
  void AutoFillScriptName();

  std::string scriptName;
  std::string className;
  std::vector<Injection> injections;

  /// If true, the lists below are filled with the components of this object and all objects below it. Scripts get them
  /// as "Button_Close", "Text_Title" and so on. Objects whose name starts with "_" are skipped. Transforms and
  /// rectangles are only taken from objects whose name starts with "Trans" or "RectTrans".
  bool IsAutoInjection = false;
  std::vector<Ref<Image>> ImageInjection;
  std::vector<Ref<ImageEx>> ImageExInjection;
  std::vector<Ref<RawImage>> RawImageInjection;
  std::vector<Ref<Button>> ButtonInjection;
  std::vector<Ref<PlainText>> TextInjection;
  std::vector<Ref<RichText>> TextMeshInjection;
  std::vector<Ref<Transform>> TransformInjection;
  std::vector<Ref<Rectangle>> RectTransformInjection;
  std::vector<Ref<TextInput>> TextMeshInputInjection;

  std::vector<StringInjection> stringParams;         // the table "ps" in scripts
  std::vector<IntInjection> intParams;               // the table "pi" in scripts
  std::vector<BooleanInjection> booleanParams;       // the table "pb" in scripts
  std::vector<DoubleInjection> doubleParams;         // the table "pd" in scripts
  std::vector<AnimationCurveInjection> curveParams;  // the table "pc" in scripts
  std::vector<SpriteInjection> spriteParams;         // the table "psp" in scripts; their materials are in "psm"

 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnDisabled() override;
  void OnDestroyed() override;

  virtual void InitLocalLuaEnv();
  virtual void InjectEnv();
  virtual void InitLuaInstance();
  virtual void SetActionsNull();
  void CallAwake();

  ScriptTable luaIns;
  ScriptTable scriptEnv;

 private:
  void CheckAutoInjection();
  void CollectInjections(const SceneObject& object);
  void InjectComponents();
  void InjectParameters();

  ScriptFunction _awake, _start, _update, _onEnable, _onDisable, _onDestroy, _initWithData, _onShow, _warmUp;
};

}  // namespace Tessel::Lua
