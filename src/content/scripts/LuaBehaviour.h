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

/// A component whose logic is a script's table. The script gets an environment with the controls, objects and
/// parameters of the template, and hears the steps for which it has a function.
class LuaBehaviour : public Component {
 public:
  virtual void InitWithData(const ScriptTable& data);
  void OnShow();
  void WarmUp();

  ScriptTable GetLuaInstance() const;
  /// That of the host, whatever is set.
  PROPERTY ScriptTable luaEnv() const;
  void SetLuaEnv(const ScriptTable&) {}
  Ref<SceneObject> GetGameObject(const std::string& name) const;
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
  /// The path from below this object down to the transform; from the root for one that lies elsewhere.
  std::string FindHierarchy(Ref<Transform> transform) const;
  void AutoFillScriptName();

  std::string scriptName;
  std::string className;
  std::vector<Injection> injections;

  /// Fills these lists from the tree and hands them over as "Button_Close", "Text_Title" and so on. Objects whose name
  /// begins with "_" are left out; transforms and rectangles are taken from "Trans…" and "RectTrans…" only.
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

  std::vector<StringInjection> stringParams;         // the table "ps"
  std::vector<IntInjection> intParams;               // "pi"
  std::vector<BooleanInjection> booleanParams;       // "pb"
  std::vector<DoubleInjection> doubleParams;         // "pd"
  std::vector<AnimationCurveInjection> curveParams;  // "pc"
  std::vector<SpriteInjection> spriteParams;         // "psp", and their materials "psm"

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
  void Collect(const SceneObject& object);
  void InjectComponents();
  void InjectParameters();

  ScriptFunction _awake, _start, _update, _onEnable, _onDisable, _onDestroy, _initWithData, _onShow, _warmUp;
};

}  // namespace Tessel::Lua
