#include <lauxlib.h>
#include <lua.h>

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/script/Machine.h"
#include "engine/script/Scripts.h"

namespace engine {
namespace {

std::vector<Scripts::Loader> loaders;
Callback<void(std::string)> printLine;

std::string_view TextOf(const Bytes& bytes) { return {reinterpret_cast<const char*>(bytes.data()), bytes.size()}; }

/// Lua code that restricts the libraries, so that scripts can't access files or other programs. require() gets modules
/// from the loaders.
constexpr std::string_view Prelude = R"lua(
local find, write, loaded = ...
local load, error, tostring, pack, concat = load, error, tostring, table.pack, table.concat
dofile, loadfile = nil, nil
os = { clock = os.clock, time = os.time, date = os.date, difftime = os.difftime }
loaded.os = os

function _G.load(chunk, name, mode, ...)
  return load(chunk, name, "t", ...)  -- compiled code is never checked by the machine
end

function print(...)
  local texts = pack(...)
  for i = 1, texts.n do texts[i] = tostring(texts[i]) end
  write(concat(texts, "\t"))
end

package = { path = "", loaded = loaded, preload = {} }
function require(name)
  if loaded[name] == nil then
    local chunk = package.preload[name] or find(name, package.path)
    if not chunk then error("module '" .. tostring(name) .. "' not found", 2) end
    local result = chunk(name)
    if result ~= nil then loaded[name] = result end
    if loaded[name] == nil then loaded[name] = true end
  end
  return loaded[name]
end
)lua";

/// Lua code that returns a function. This function restores the globals, and all tables in them, to their content at
/// the time when this code ran.
constexpr std::string_view Libraries = R"lua(
local next, type, first = next, type, {}
local function Keep(place)
  if first[place] then return end
  local held = {}
  first[place] = held
  for name, value in next, place do
    held[name] = value
    if type(value) == "table" then Keep(value) end
  end
end
Keep(_G)
return function()
  for place, held in next, first do
    for name in next, place do place[name] = held[name] end
    for name, value in next, held do place[name] = value end
  end
end
)lua";
constexpr const char* InitialLibrariesKey =
    "Libraries as at first";  // registry key of the function that restores the globals

std::optional<Bytes> ReadFromPath(std::string_view templates, std::string moduleName) {
  std::replace(moduleName.begin(), moduleName.end(), '.', '/');
  while (!templates.empty()) {
    size_t end = std::min(templates.find(';'), templates.size());
    std::string path(templates.substr(0, end));
    templates.remove_prefix(std::min(end + 1, templates.size()));
    for (size_t at = 0; (at = path.find('?', at)) != path.npos; at += moduleName.size())
      path.replace(at, 1, moduleName);
    if (!path.empty() && Files::FileExists(path)) return Files::Read(path);
  }
  return std::nullopt;
}

int LoadModule(lua_State* thread) {
  const char *name = lua_tostring(thread, 1), *path = lua_tostring(thread, 2);
  if (!name) throw std::runtime_error("a module needs a name");
  std::optional<Bytes> text = Scripts::Load(name);
  if (!text && path) text = ReadFromPath(path, name);
  if (!text) return 0;
  script::CompileAndPush(thread, TextOf(*text), name);
  return 1;
}

int WriteLine(lua_State* thread) {
  std::string line = lua_tostring(thread, 1);
  if (printLine)
    printLine(line);
  else
    Log::Info(line);
  return 0;
}

}  // namespace

void script::SetUpModules(lua_State* thread) {
  CompileAndPush(thread, Prelude, "prelude");
  lua_pushcfunction(thread, CallWithLuaErrors<LoadModule>);
  lua_pushcfunction(thread, CallWithLuaErrors<WriteLine>);
  lua_getfield(thread, LUA_REGISTRYINDEX, LUA_LOADED_TABLE);
  lua_call(thread, 3, 0);
}

void script::SaveInitialGlobals(lua_State* thread) {
  CompileAndPush(thread, Libraries, "libraries");
  lua_call(thread, 0, 1);
  lua_setfield(thread, LUA_REGISTRYINDEX, InitialLibrariesKey);
}

void script::ResetGlobalsAndModules(lua_State* thread) {
  loaders.clear();
  printLine = nullptr;
  ScriptCall call(thread);
  lua_getfield(thread, LUA_REGISTRYINDEX, InitialLibrariesKey);
  call.Run(0);
}

void Scripts::AddLoader(Loader loader) { loaders.push_back(std::move(loader)); }

std::optional<Bytes> Scripts::Load(const std::string& module) {
  auto asked = loaders;  // a copy, because a loader may add others
  for (const Loader& loader : asked)
    if (auto bytes = loader(module)) return bytes;
  return std::nullopt;
}

void Scripts::SetPrint(Callback<void(std::string)> line) { printLine = std::move(line); }

ScriptResults RunScript(std::string_view chunk, const std::string& name, ScriptTable environment) {
  lua_State* thread = script::CurrentLuaThread();
  script::ScriptCall call(thread);
  script::CompileAndPush(thread, chunk, name);
  if (environment) {
    script::PushHeld(thread, environment.Held().get());
    lua_setupvalue(thread, -2, 1);
  }
  int first = call.Run(-1);
  return script::CollectResults(thread, first);
}

}  // namespace engine
