// Creates new inputs for targets that read JSON. Random changes of bytes would mostly break the syntax, so this changes
// values instead.
#pragma once
#include <climits>
#include <cstring>
#include <map>
#include <set>

#include "engine/files/text/Json.h"
#include "fuzz/Fuzz.h"

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t room);

inline std::optional<Json> JsonOf(std::string_view text) try { return Json::Parse(text); } catch (const JsonError&) {
  return std::nullopt;
}
inline std::optional<Json> JsonOf(const uint8_t* data, size_t size) { return JsonOf(TextOf(data, size)); }

namespace {  // keeps these classes out of the test program's script bindings

constexpr const char* Inside = "~";

Json ForEach(const Json& value, Json (*change)(const Json&)) {
  if (value.Is(Kind::List)) {
    Json::Items items;
    for (const Json& item : value.AsList()) items.push_back(change(item));
    return items;
  }
  if (!value.Is(Kind::Table)) return value;
  Json::Members members;
  for (const auto& [member, inner] : value.AsObject()) members.emplace_back(member, change(inner));
  return members;
}

/// Texts may contain JSON, for example the data of live events. ParseInnerJson() parses them, so that the values inside
/// can be changed, too. WriteInnerJson() turns them into texts again.
Json ParseInnerJson(const Json& value) {
  const bool isTable = value.Is(Kind::Text) && value.AsText().starts_with('{');
  if (auto inner = isTable ? JsonOf(value.AsText()) : std::nullopt) return Json().Set(Inside, ParseInnerJson(*inner));
  return ForEach(value, &ParseInnerJson);
}
Json WriteInnerJson(const Json& value) {
  if (!value.Has(Inside)) return ForEach(value, &WriteInnerJson);
  const Json inner = WriteInnerJson(value[Inside]);
  return inner.Is(Kind::Text) ? inner : Json(inner.Write());
}

/// Changes one value of a document, often to a value that another document had for the same JSON key. So all values are
/// stored by their key. The items of a list "goals" have the key "goals[]".
class JsonChanger {
 public:
  explicit JsonChanger(unsigned seed) : _chance(seed) {}

  Json Change(const Json& document) {
    _places.clear();
    _count = 0;
    CollectValues(document, "");
    // Chooses a name first, and then one of its values. Otherwise long lists would be changed nearly every time.
    _left = AnyOf(AnyOf(_places).second);
    return CopyWithChange(document, "");
  }

 private:
  /// The values that earlier inputs had for one JSON key, and the keys inside these values. Some of them are inserted
  /// into later inputs.
  struct Known {
    Json::Items values;
    std::set<std::string> members;
  };
  static inline std::map<std::string, Known> known;
  static constexpr size_t MostKnown = 200;

  int Below(size_t count) { return _chance.NextInt(0, static_cast<int>(count)); }
  template <class List>
  std::ranges::range_value_t<List> AnyOf(const List& list) {
    return *std::next(std::begin(list), Below(std::size(list)));
  }

  /// Adds this value and the values inside it to `known`: always the first value of a JSON key, later only some values.
  /// `name`: the JSON key of `value`.
  void CollectValues(const Json& value, const std::string& name) {
    Known& seen = known[name];
    const int place = _count++;
    _places[name].push_back(place);
    if (value.Is(Kind::List))
      for (const Json& item : value.AsList()) CollectValues(item, name + "[]");
    if (value.Is(Kind::Table)) {
      for (const auto& [member, inner] : value.AsObject()) {
        seen.members.insert(member);
        CollectValues(inner, member);
      }
    }
    if (seen.values.empty() || (_count - place < 40 && Below(8) == 0 && std::ranges::count(seen.values, value) == 0))
      (seen.values.size() < MostKnown ? seen.values.emplace_back() : seen.values[Below(MostKnown)]) = value;
  }

  Json CopyWithChange(const Json& value, const std::string& name) {
    if (_left < 0) return value;
    if (_left-- == 0) return ChangedValue(value, name);
    if (value.Is(Kind::List)) {
      Json::Items items;
      for (const Json& item : value.AsList()) items.push_back(CopyWithChange(item, name + "[]"));
      return items;
    }
    if (!value.Is(Kind::Table)) return value;
    Json::Members members;
    for (const auto& [member, inner] : value.AsObject()) members.emplace_back(member, CopyWithChange(inner, member));
    return members;
  }

  Json ChangedValue(const Json& value, const std::string& name) {
    if (Below(3) == 0) return AnyOf(known[name].values);
    if (value.Is(Kind::List)) return OtherList(value.AsList(), known[name + "[]"].values);
    if (value.Is(Kind::Table)) return OtherObject(value.AsObject(), known[name].members);
    if (value.Is(Kind::Bool)) return !value.AsBool();
    if (value.Is(Kind::Text) && Below(3) == 0) return OtherText(value.AsText());
    if (Below(4) > 0) return Below(3) > 0 ? Below(8) - 1 : Below(64);  // small numbers are often valid enumerators
    return AnyOf(std::initializer_list<Json>{INT_MIN, INT_MAX, -1000, 1000, 100000, 0.5, -0.5, 1e30, -1e30});
  }

  Json OtherList(Json::Items items, const Json::Items& offered) {
    if (Below(2) == 0 && !items.empty())
      items.erase(items.begin() + Below(items.size()));
    else if (!offered.empty())
      items.insert(items.begin() + Below(items.size() + 1), AnyOf(offered));
    return items;
  }

  Json OtherObject(Json::Members members, const std::set<std::string>& offered) {
    if (Below(4) == 0 && !members.empty()) {
      members.erase(members.begin() + Below(members.size()));
      return members;
    }
    Json object = members;
    if (offered.empty()) return object;
    const std::string member = AnyOf(offered);
    object.Set(member, AnyOf(known[member].values));
    return object;
  }

  static std::string OtherText(std::string text) {
    const size_t size = text.size();
    text.resize(size + 8);
    text.resize(LLVMFuzzerMutate(reinterpret_cast<uint8_t*>(text.data()), size, text.size()));
    std::erase_if(text, [](char letter) { return letter & 0x80; });
    return text;
  }

  Random _chance;
  std::map<std::string, std::vector<int>> _places;  // positions of the values by name, counted in the order of the text
  int _count = 0;
  int _left = 0;  // counts down to the value that is changed; below 0 after that value
};

}  // namespace

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t room, unsigned seed) {
  std::optional<Json> document = JsonOf(data, size);
  if (!document) return LLVMFuzzerMutate(data, size, room);
  document = ParseInnerJson(*document);
  JsonChanger changer(seed);
  for (unsigned changes = 1 + seed % 4; changes > 0; --changes) document = changer.Change(*document);
  const std::string text = WriteInnerJson(*document).Write();
  if (text.size() > room) return size;
  std::memcpy(data, text.data(), text.size());
  return text.size();
}
