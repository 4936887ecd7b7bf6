/*
 * Parses JSON text into a tree of values, gives typed access to it, and changes and writes it. The
 * JSON library reports each element as an event, and JsonParser puts it into the innermost open
 * container. While parsing, each value gets its line and column, which Error() later puts into
 * messages, also when a value has the wrong type. The order of the alternatives in `_value` is
 * shared knowledge: several tables and tests here rely on their index.
 */
#include "engine/files/text/Json.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "engine/files/text/Text.h"

namespace engine {
namespace {

constexpr size_t DeepestLevel = 500;  // limit, because reading, writing and freeing a value are recursive

/// An iterator over the text for the JSON library. Stores in `read` how far the library has read.
struct Reading {
  using iterator_category = std::input_iterator_tag;
  using value_type = char;
  using difference_type = std::ptrdiff_t;
  using pointer = const char*;
  using reference = const char&;
  const char* at;
  // Points to the parser's `_position`. The position must be kept outside, because the library
  // works on copies of the iterator.
  const char** read;
  reference operator*() const { return *at; }
  Reading& operator++() {
    *read = ++at;
    return *this;
  }
  bool operator==(const Reading& other) const { return at == other.at; }
  bool operator!=(const Reading& other) const { return at != other.at; }
};

}  // namespace

/// Gets the events of the JSON library, and builds the values.
class JsonParser : public nlohmann::json_sax<nlohmann::json> {
 public:
  // Keeps pointers into the text, which must outlive the parser.
  explicit JsonParser(std::string_view text)
      : _text(text), _position(text.data()), _linesCountedTo(text.data()), _lineStart(text.data()) {}

  Json Parse() {
    const char* end = _text.data() + _text.size();
    // The last two arguments forbid further text after the value and allow comments. The returned
    // bool isn't needed, because parse_error() throws.
    nlohmann::json::sax_parse(Reading{_text.data(), &_position}, Reading{end, &_position}, this,
                              nlohmann::json::input_format_t::json, true, true);
    return std::move(_root);
  }

  bool null() override { return AddValue(Json(), WordStart()); }
  bool boolean(bool value) override { return AddValue(value, WordStart()); }
  bool number_integer(int64_t value) override { return AddValue(value, WordStart()); }
  bool number_unsigned(uint64_t value) override { return AddValue(value, WordStart()); }
  bool number_float(double value, const std::string& text) override {
    Json json = value;
    // Parses the text again as a float, because rounding to double and then to float can give
    // another result than rounding once. If the number is out of range, from_chars leaves `single`
    // as it was.
    std::from_chars(text.data(), text.data() + text.size(), std::get<Json::Fraction>(json._value).single);
    return AddValue(std::move(json), WordStart());
  }
  bool string(std::string& value) override { return AddValue(std::move(value), OpeningQuote()); }
  bool binary(nlohmann::json::binary_t&) override { return false; }
  bool start_object(size_t) override { return OpenContainer(Json::Members()); }
  bool start_array(size_t) override { return OpenContainer(Json::Items()); }
  // Adds the member with null as a placeholder, which the next value event replaces. Equal names
  // aren't merged, so an object can contain a name twice.
  bool key(std::string& name) override {
    std::get<Json::Members>(_openContainers.back()->_value).push_back({std::move(name), Json()});
    return true;
  }
  bool end_object() override { return CloseContainer(); }
  bool end_array() override { return CloseContainer(); }
  bool parse_error(size_t, const std::string&, const nlohmann::json::exception& error) override {
    Json here;
    SetPosition(here, _position > _text.data() ? _position - 1 : _position);  // the position of the error
    std::string_view reason = error.what();  // "[json.exception.parse_error.101] parse error at line 1, column 2: …"
    // Cuts off the library's prefix with its own position, since Error() adds one. Messages
    // without ": " are cut after the closing bracket instead.
    size_t words = reason.find(": ");
    throw here.Error(reason.substr(words == reason.npos ? reason.find("] ") + 2 : words + 2));
  }

 private:
  // Puts the value in one of three places: the root, a new item of the open list, or the
  // placeholder that key() has just added to the open object.
  bool AddValue(Json value, const char* start) {
    Json* place = &_root;
    if (!_openContainers.empty()) {
      auto* items = std::get_if<Json::Items>(&_openContainers.back()->_value);
      place = items ? &items->emplace_back() : &std::get<Json::Members>(_openContainers.back()->_value).back().second;
    }
    *place = std::move(value);
    SetPosition(*place, start);
    _lastValue = place;
    return true;
  }
  bool OpenContainer(Json empty) {
    // The bracket has just been read, so it's the character before `_position`.
    AddValue(std::move(empty), _position - 1);
    // With 500 containers open, one more is refused; simple values may still follow at that depth.
    if (_openContainers.size() == DeepestLevel) throw _lastValue->Error("nested too deep");
    // This pointer stays valid, because the list that contains the value can't grow until the value is closed.
    _openContainers.push_back(_lastValue);
    return true;
  }
  bool CloseContainer() {
    _openContainers.pop_back();
    return true;
  }
  /// Returns the start of the number or word that was just read. The library may have read one more character to find
  /// its end.
  const char* WordStart() const {
    // Covers the characters of numbers such as "-1.5e+3" and of the words true, false and null.
    auto inWord = [](char c) {
      return std::isalnum(static_cast<unsigned char>(c)) || c == '-' || c == '+' || c == '.';
    };
    const char* at = _position;
    // Steps back over the character that ended a number. For "[12,", `_position` is 4; this skips
    // the comma, and the next loop goes back to 1, where the number starts.
    if (at > _text.data() && !inWord(at[-1])) --at;
    while (at > _text.data() && inWord(at[-1])) --at;
    return at;
  }
  /// Returns the opening quote of the text that was just read.
  const char* OpeningQuote() const {
    auto escaped = [this](const char* quote) {
      const char* at = quote;
      while (at > _text.data() && at[-1] == '\\') --at;
      // A quote is escaped if an odd number of backslashes stands before it. Two backslashes are
      // one escaped backslash, and the quote after them is real.
      return (quote - at) % 2 == 1;
    };
    // The closing quote is at `_position - 1`, so the search starts before it. Quotes inside the
    // text must be escaped, so the first one that isn't is the opening quote.
    const char* at = _position - 2;
    while (*at != '"' || escaped(at)) --at;
    return at;
  }
  // Counts on from the last call, so the whole text is scanned just once. The starts must
  // therefore come in the order of the text.
  void SetPosition(Json& value, const char* start) {
    for (; _linesCountedTo < start; ++_linesCountedTo) {
      if (*_linesCountedTo != '\n') continue;
      ++_line;
      _lineStart = _linesCountedTo + 1;
    }
    value._line = _line;
    // Columns start at 1 and count bytes, not characters. In a second line that starts at offset
    // 2, a value at offset 9 has column 8.
    value._column = static_cast<int>(start - _lineStart) + 1;
  }

  std::string_view _text;
  // One past the last character that the library has read; Reading updates it.
  const char* _position;
  const char* _linesCountedTo;
  const char* _lineStart;
  int _line = 1;
  Json _root;
  Json* _lastValue = nullptr;
  // The innermost container is last. The values themselves belong to the tree under `_root`.
  std::vector<Json*> _openContainers;
};

Json Json::Parse(std::string_view text) { return JsonParser(text).Parse(); }

engine::Kind Json::Kind() const {
  using enum engine::Kind;
  // Follows the alternatives of `_value`: int64_t and uint64_t have an index each, but are both
  // integers. `Names` in As() must keep the same order.
  constexpr engine::Kind Kinds[] = {Nothing, Bool, Integer, Integer, Number, Text, List, Table};
  return Kinds[_value.index()];
}

template <class T>
const T& Json::As(std::string_view wanted) const {
  if (auto* value = std::get_if<T>(&_value)) return *value;
  constexpr std::string_view Names[] = {"null",     "a bool", "an integer", "an integer",
                                        "a number", "a text", "a list",     "an object"};
  throw Error(std::string(wanted) + " is expected here, not " + std::string(Names[_value.index()]));
}

bool Json::AsBool() const { return As<bool>("a bool"); }
const std::string& Json::AsText() const { return As<std::string>("a text"); }
const Json::Items& Json::AsList() const { return As<Items>("a list"); }
const Json::Members& Json::AsObject() const { return As<Members>("an object"); }

int64_t Json::AsInteger() const {
  // Without this test, As() would complain that an integer is expected, not an integer.
  if (std::holds_alternative<uint64_t>(_value)) throw Error("the number is too large");
  return As<int64_t>("an integer");
}
int Json::AsInt() const {
  int64_t value = AsInteger();
  // The cast changes a number that doesn't fit: 3000000000 becomes -1294967296 and is rejected.
  if (value != static_cast<int>(value)) throw Error("the number is too large");
  return static_cast<int>(value);
}
uint64_t Json::AsUnsigned() const {
  if (auto* value = std::get_if<uint64_t>(&_value)) return *value;
  int64_t value = As<int64_t>("an integer");
  if (value < 0) throw Error("the number is negative");
  return static_cast<uint64_t>(value);
}
// Accepts whole numbers too, since a fraction such as 2.0 is often written as 2.
double Json::AsDouble() const {
  if (auto* value = std::get_if<int64_t>(&_value)) return static_cast<double>(*value);
  if (auto* value = std::get_if<uint64_t>(&_value)) return static_cast<double>(*value);
  return As<Fraction>("a number").value;
}
float Json::AsFloat() const {
  // Converts straight to float, so the number is rounded only once.
  if (auto* value = std::get_if<int64_t>(&_value)) return static_cast<float>(*value);
  if (auto* value = std::get_if<uint64_t>(&_value)) return static_cast<float>(*value);
  return As<Fraction>("a number").single;
}

// Returns a shared null if this is no object or lacks the name, so lookups can be chained without
// tests: value["a"]["b"].
const Json& Json::operator[](std::string_view name) const {
  static const Json none;
  auto* members = std::get_if<Members>(&_value);
  if (!members) return none;
  auto found =
      std::find_if(members->rbegin(), members->rend(), [&](const Member& member) { return member.first == name; });
  return found == members->rend() ? none : found->second;  // if a name exists twice, the last one counts
}
const Json& Json::operator[](int index) const {
  static const Json none;
  auto* items = std::get_if<Items>(&_value);
  return items && index >= 0 && index < static_cast<int>(items->size()) ? (*items)[index] : none;
}
// Also true for a member that is null, which operator[] can't tell from a missing one.
bool Json::Has(std::string_view name) const {
  auto* members = std::get_if<Members>(&_value);
  return members &&
         std::any_of(members->begin(), members->end(), [&](const Member& member) { return member.first == name; });
}

Json& Json::Set(std::string name, Json value) {
  // A null value becomes an object with the first member, so objects can be built from an empty
  // Json.
  if (IsNull()) _value = Members();
  // Called for its check alone: it throws if this is neither null nor an object.
  As<Members>("an object");
  auto& members = std::get<Members>(_value);
  auto found = std::find_if(members.begin(), members.end(), [&](const Member& member) { return member.first == name; });
  if (found == members.end())
    members.push_back({std::move(name), std::move(value)});
  else
    found->second = std::move(value);
  return *this;
}
Json& Json::Add(Json item) {
  if (IsNull()) _value = Items();
  As<Items>("a list");
  std::get<Items>(_value).push_back(std::move(item));
  return *this;
}

namespace {

void WriteQuoted(std::string& out, std::string_view text) {
  // The two strings belong together by index: the line break is at 4 in the first, its letter n at
  // 4 in the second.
  constexpr std::string_view Short = "\"\\\b\f\n\r\t", Letters = "\"\\bfnrt";
  auto escape = [&](uint32_t unit) {
    constexpr char Digits[] = "0123456789abcdef";
    out += "\\u";
    // Writes four hex digits, the highest first: 0xE9 becomes 00e9.
    for (int shift = 12; shift >= 0; shift -= 4) out += Digits[unit >> shift & 15];
  };
  out += '"';
  for (size_t at = 0; at < text.size();) {
    char32_t character = NextCharacter(text, at);
    // The range test must come before the cast, which would cut U+0122 down to 0x22, a quote.
    size_t letter = character < 0x80 ? Short.find(static_cast<char>(character)) : Short.npos;
    if (letter != Short.npos) {
      out += '\\';
      out += Letters[letter];
    } else if (character >= 0x20 && character < 0x7F) {
      out += static_cast<char>(character);
    } else if (character < 0x10000) {
      escape(character);
    } else {
      // Characters above 0xFFFF need two units. U+1F600 gives 0xD7C0 + 0x7D = 0xD83D and 0xDC00 +
      // 0x200 = 0xDE00.
      escape(0xD7C0 + (character >> 10));
      escape(0xDC00 + (character & 0x3FF));
    }
  }
  out += '"';
}

}  // namespace

std::string Json::Write(bool indented) const {
  std::string out;
  Write(out, indented, 0);
  return out;
}

void Json::Write(std::string& out, bool indented, int level) const {
  // Writes the frame that lists and objects share; `write` adds one item.
  auto each = [&](const auto& list, char open, char close, auto&& write) {
    auto line = [&](int depth) {
      if (indented) out.append("\n").append(depth * 4, ' ');
    };
    out += open;
    for (const auto& item : list) {
      // The first item is recognized by its address, so the commas stand between items and none
      // follows the last.
      if (&item != list.data()) out += ',';
      line(level + 1);
      write(item);
    }
    // An empty container stays on one line, as [] or {}.
    if (!list.empty()) line(level);
    out += close;
  };
  switch (Kind()) {
    case Kind::Bool:
      out += std::get<bool>(_value) ? "true" : "false";
      break;
    case Kind::Integer:
      out += _value.index() == 2 ? ToText(std::get<int64_t>(_value)) : ToText(std::get<uint64_t>(_value));
      break;
    case Kind::Number:
      out += FractionText(std::get<Fraction>(_value));
      break;
    case Kind::Text:
      WriteQuoted(out, std::get<std::string>(_value));
      break;
    case Kind::List:
      each(std::get<Items>(_value), '[', ']', [&](const Json& item) { item.Write(out, indented, level + 1); });
      break;
    case Kind::Table:
      each(std::get<Members>(_value), '{', '}', [&](const Member& member) {
        WriteQuoted(out, member.first);
        out += indented ? ": " : ":";
        member.second.Write(out, indented, level + 1);
      });
      break;
    default:
      out += "null";
  }
}

std::string Json::FractionText(const Fraction& number) {
  // JSON can't express infinity and NaN. JsonReader ignores null, so the field keeps its default.
  if (!std::isfinite(number.value)) return "null";
  // A float is written from its own value, because 0.1f widened to double would be
  // 0.10000000149011612.
  std::string text = number.isSingle ? ToText(number.single) : ToText(number.value);
  // Adds ".0" to a whole number, so that it's read back as a fraction: "2" becomes "2.0".
  return text.find_first_of(".E") == text.npos ? text + ".0" : text;
}

// Returns the exception for the caller to throw. The position is left out if the value has no line
// number.
JsonError Json::Error(std::string_view problem) const {
  std::string place = _line > 0 ? "line " + std::to_string(_line) + ", column " + std::to_string(_column) + ": " : "";
  return JsonError(place + std::string(problem));
}

}  // namespace engine
