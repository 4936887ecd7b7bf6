#include "tools/content/ProgramNames.h"

#include <lua.h>

#include <filesystem>
#include <set>

#include "engine/core/types/TypeInfo.h"
#include "engine/files/Files.h"
#include "engine/files/text/Text.h"
#include "engine/script/Machine.h"
#include "events/EventKinds.h"
#include "tools/content/Words.h"

namespace content {
namespace {

using Names = std::unordered_set<std::string>;

void LearnTypes(Names& names) {
  std::set<const TypeInfo*> seen;
  std::vector<const TypeInfo*> left(Types::All().begin(), Types::All().end());
  const auto meet = [&](TypeGetter type) {
    if (type) left.push_back(&type());
  };
  while (!left.empty()) {
    const TypeInfo& type = *left.back();
    left.pop_back();
    if (!seen.insert(&type).second) continue;
    for (std::string& part : Split(type.name, '.')) names.insert(std::move(part));
    for (const Enumerator& one : type.enumerators) names.emplace(one.name);
    if (type.holder) meet(type.holder->target);
    if (type.list) meet(type.list->element);
    if (type.table) meet(type.table->value);
    if (type.optional) meet(type.optional->value);
    for (const BaseInfo& base : type.Class().bases) meet(base.type);
    for (const FieldInfo& field : type.Class().fields) {
      names.emplace(field.name);
      meet(field.type);
    }
    for (const OperationInfo& operation : type.Class().operations) {
      names.emplace(operation.name);
      meet(operation.result);
    }
  }
}

void LearnLibraries(Names& names) {
  for (const char* search : {"Get", "FindUpwards", "FindInTree", "FindAllInTree"}) names.emplace(search);
  lua_State* thread = script::CurrentLuaThread();
  script::StackMark mark(thread);
  lua_pushglobaltable(thread);
  for (lua_pushnil(thread); lua_next(thread, -2); lua_pop(thread, 1)) {
    if (lua_type(thread, -2) == LUA_TSTRING) names.emplace(lua_tostring(thread, -2));
    if (!lua_istable(thread, -1)) continue;
    for (lua_pushnil(thread); lua_next(thread, -2); lua_pop(thread, 1))
      if (lua_type(thread, -2) == LUA_TSTRING) names.emplace(lua_tostring(thread, -2));
  }
}

/// Adds the ids of the live events that have a class. The program never creates the others.
void LearnLiveEvents(Names& names) {
  for (const EventKind& kind : EventKinds())
    if (!kind.className.empty()) names.emplace(kind.id);
}

template <class Step>
void EachSource(Step step) {
  for (const auto& entry : std::filesystem::recursive_directory_iterator(PROGRAM_SOURCES))
    if (entry.is_regular_file()) step(entry.path());
}

Names ReadStringLiterals() {
  Names names;
  EachSource([&](const std::filesystem::path& file) {
    const std::string source = Files::ReadText(file).value();
    for (size_t start = source.find('"'); start != source.npos;) {
      const size_t end = source.find_first_of("\"\n", start + 1);
      EachWord(std::string_view(source).substr(start, end - start),
               [&](std::string_view word, size_t) { names.emplace(word); });
      start = end == source.npos ? end : source.find('"', end + 1);
    }
  });
  return names;
}

}  // namespace

const std::unordered_set<std::string>& NamesOfProgram() {
  static const Names all = [] {
    Names names;
    LearnTypes(names);
    LearnLibraries(names);
    LearnLiveEvents(names);
    return names;
  }();
  return all;
}

const std::unordered_set<std::string>& WordsInStringLiterals() {
  static const Names all = ReadStringLiterals();
  return all;
}

void EachSource(const std::function<void(const std::string& path, std::string_view text)>& step) {
  EachSource([&](const std::filesystem::path& file) {
    step(file.lexically_relative(PROGRAM_SOURCES).generic_string(), Files::ReadText(file).value());
  });
}

std::string PathOf(const std::string& className) {
  std::string path;
  EachSource([&](const std::filesystem::path& file) {
    if (file.filename() == className + ".cpp") path = file.lexically_relative(PROGRAM_SOURCES).generic_string();
  });
  return path;
}

std::string SourceCodeOf(const std::string& className) {
  const std::string path = PathOf(className);
  return path.empty() ? "" : Files::ReadText(PROGRAM_SOURCES + ("/" + path)).value();
}

std::string PlaceInProgram(const std::string& source, std::string_view said) {
  const std::string file = PROGRAM_SOURCES + ("/" + source), text = Files::ReadText(file).value();
  return Format("{0}:{1}", file, LineOf(text, text.find(said)));
}

}  // namespace content
