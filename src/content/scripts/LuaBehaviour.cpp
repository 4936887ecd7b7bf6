#include "content/scripts/LuaBehaviour.h"

#include "content/scripts/LuaManager.h"
#include "engine/script/Scripts.h"
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "engine/ui/TextInput.h"
#include "ui/ImageEx.h"

namespace Tessel::Lua {
namespace {

template <class... T>
void AppendComponents(const SceneObject& object, std::vector<Ref<T>>&... lists) {
  (object.EachComponent<T>([&](T& component) { lists.push_back(&component); }), ...);
}

template <class... List>
void Clear(List&... lists) {
  (lists.clear(), ...);
}

template <class T>
void Inject(ScriptTable& env, const char* prefix, const std::vector<Ref<T>>& components) {
  for (const Ref<T>& component : components) env.Set(prefix + component->Object()->Name(), component);
}

/// Adds the entries to the table `group` in the environment. Skips names that the environment already contains.
template <class Entry, class Value>
void InjectGroup(ScriptTable& env, const char* group, const std::vector<Entry>& entries, Value Entry::* value) {
  if (entries.empty()) return;
  if (!env.Has(group)) env.Set(group, ScriptTable::New());
  for (const Entry& entry : entries)
    if (!env.Has(entry.name)) env.SetPath(group + ("." + entry.name), entry.*value);
}

}  // namespace

void LuaBehaviour::OnWake() {
  InitLocalLuaEnv();
  CallAwake();
}

void LuaBehaviour::CallAwake() { _awake.Call(luaIns); }
void LuaBehaviour::OnEnabled() { _onEnable.Call(luaIns); }
void LuaBehaviour::OnFirstFrame() { _start.Call(luaIns); }
void LuaBehaviour::OnDisabled() { _onDisable.Call(luaIns); }
void LuaBehaviour::OnShow() { _onShow.Call(luaIns); }
void LuaBehaviour::WarmUp() { _warmUp.Call(luaIns); }
void LuaBehaviour::InitWithData(const ScriptTable& data) { _initWithData.Call(luaIns, data); }

void LuaBehaviour::OnFrame() {
  if (_update) _update.Call(luaIns);
}

void LuaBehaviour::OnDestroyed() {
  _onDestroy.Call(luaIns);
  SetActionsNull();
  luaIns.Release();
  scriptEnv.Release();
  injections.clear();
}

void LuaBehaviour::InitLocalLuaEnv() {
  InjectEnv();
  InitLuaInstance();
  if (!luaIns) throw ScriptError("the scripts gave no instance of the class " + className);
  _awake = luaIns.Get<ScriptFunction>("Awake");
  _start = luaIns.Get<ScriptFunction>("Start");
  _onEnable = luaIns.Get<ScriptFunction>("OnEnable");
  _onDisable = luaIns.Get<ScriptFunction>("OnDisable");
  _update = luaIns.Get<ScriptFunction>("Update");
  _onDestroy = luaIns.Get<ScriptFunction>("OnDestroy");
  _initWithData = luaIns.Get<ScriptFunction>("InitWithData");
  _onShow = luaIns.Get<ScriptFunction>("OnShow");
  _warmUp = luaIns.Get<ScriptFunction>("WarmUp");
}

void LuaBehaviour::SetActionsNull() {
  _awake = _start = _update = _onEnable = _onDisable = _onDestroy = _initWithData = _onShow = _warmUp = {};
}

void LuaBehaviour::InitLuaInstance() {
  auto create = ScriptGlobal<ScriptFunction>("UIManager.CreateUIInstance");
  if (!create) throw ScriptError("no script has defined UIManager.CreateUIInstance");
  luaIns = create.Call(className, Ref(this), scriptEnv).Get<ScriptTable>();
}

void LuaBehaviour::InjectEnv() {
  scriptEnv = LuaManager::Instance()->NewTable(false);
  if (IsAutoInjection) {
    CheckAutoInjection();
    InjectComponents();
  }
  for (const Injection& injection : injections)
    if (!scriptEnv.Has(injection.name)) scriptEnv.Set(injection.name, injection.value);
  InjectParameters();
  scriptEnv.Set("transform", GetTransform());
  scriptEnv.Set("gameObject", Object());
}

void LuaBehaviour::CheckAutoInjection() {
  Clear(ImageInjection, ImageExInjection, RawImageInjection, ButtonInjection, TextInjection, TextMeshInjection,
        TransformInjection, RectTransformInjection, TextMeshInputInjection);
  CollectInjections(*Object());
}

void LuaBehaviour::CollectInjections(const SceneObject& object) {
  const std::string& name = object.Name();
  if (!name.starts_with('_'))
    AppendComponents(object, ImageInjection, ImageExInjection, RawImageInjection, ButtonInjection, TextInjection,
                     TextMeshInjection, TextMeshInputInjection);
  if (name.starts_with("Trans")) AppendComponents(object, TransformInjection);
  if (name.starts_with("RectTrans")) AppendComponents(object, RectTransformInjection);
  for (int i = 0; i < object.ChildCount(); ++i)
    if (Ref<SceneObject> child = object.Child(i)) CollectInjections(*child);
}

/// If two components have the same key, the later one replaces the first.
void LuaBehaviour::InjectComponents() {
  Inject(scriptEnv, "Image_", ImageInjection);
  Inject(scriptEnv, "Image_", ImageExInjection);
  Inject(scriptEnv, "Image_", RawImageInjection);
  Inject(scriptEnv, "Button_", ButtonInjection);
  Inject(scriptEnv, "Text_", TextInjection);
  Inject(scriptEnv, "Transform_", TransformInjection);
  Inject(scriptEnv, "RectTransform_", RectTransformInjection);
  Inject(scriptEnv, "Text_", TextMeshInjection);
  Inject(scriptEnv, "TextInput_", TextMeshInputInjection);
}

void LuaBehaviour::InjectParameters() {
  InjectGroup(scriptEnv, "ps", stringParams, &StringInjection::value);
  InjectGroup(scriptEnv, "pi", intParams, &IntInjection::value);
  InjectGroup(scriptEnv, "pb", booleanParams, &BooleanInjection::value);
  InjectGroup(scriptEnv, "pd", doubleParams, &DoubleInjection::value);
  InjectGroup(scriptEnv, "pc", curveParams, &AnimationCurveInjection::value);
  InjectGroup(scriptEnv, "psp", spriteParams, &SpriteInjection::value);
  InjectGroup(scriptEnv, "psm", spriteParams, &SpriteInjection::material);
}

ScriptTable LuaBehaviour::GetLuaInstance() const { return luaIns; }

ScriptTable LuaBehaviour::luaEnv() const { return LuaManager::EnvInstance(); }

Ref<SceneObject> LuaBehaviour::GetGameObject(const std::string& name) const {
  return scriptEnv && scriptEnv.Has(name) ? scriptEnv.Get<Ref<SceneObject>>(name) : nullptr;
}

std::vector<Ref<Transform>> LuaBehaviour::GetChildren() const { return GetChildrenOf(GetTransform()); }

std::vector<Ref<Transform>> LuaBehaviour::GetChildrenOf(Ref<Transform> parent) const {
  std::vector<Ref<Transform>> children;
  for (int i = 0; i < parent->Object()->ChildCount(); ++i)
    if (Ref<SceneObject> child = parent->Object()->Child(i)) children.push_back(child->GetTransform());
  return children;
}

std::string LuaBehaviour::FindHierarchy(Ref<Transform> transform) const {
  std::string path = transform->Object()->Name();
  for (auto above = transform->Object()->Parent(); above && above != Object(); above = above->Parent())
    path = above->Name() + "/" + path;
  return path;
}

void LuaBehaviour::AutoFillScriptName() { scriptName = "UI." + Object()->Name(); }

}  // namespace Tessel::Lua
