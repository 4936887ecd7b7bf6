#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/types/TypeInfo.h"

namespace engine {

/// Thrown if the JSON is malformed, or if a value has another type than expected. The message begins with the line and
/// column if they are known.
class JsonError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// A JSON value. Objects keep the order of their members. Integers are distinguished from numbers with a fraction.
/// Thread-safe.
class Json {
 public:
  using Member = std::pair<std::string, Json>;
  using Items = std::vector<Json>;
  using Members = std::vector<Member>;

  Json() = default;  // null
  Json(std::nullptr_t) {}
  template <class T>
    requires(std::is_integral_v<T>)
  Json(T value) {
    if constexpr (std::is_same_v<T, bool>)
      _value = value;
    else if (std::in_range<int64_t>(value))
      _value = static_cast<int64_t>(value);
    else
      _value = static_cast<uint64_t>(value);
  }
  Json(float value) : _value(Fraction{value, value, true}) {}
  Json(double value) : _value(Fraction{value, static_cast<float>(value), false}) {}
  Json(std::string value) : _value(std::move(value)) {}
  Json(std::string_view value) : _value(std::string(value)) {}
  Json(const char* value) : _value(std::string(value)) {}
  Json(Items items) : _value(std::move(items)) {}
  Json(Members members) : _value(std::move(members)) {}

  /// Parses JSON, which may contain comments (// and /* */). Throws JsonError if it's malformed.
  static Json Parse(std::string_view text);
  /// Returns compact JSON, or indented JSON with four spaces per level. Non-ASCII characters are written as \u escapes.
  std::string Write(bool indented = false) const;

  /// Returns the type of this value. Kind::Nothing: null. Kind::Number: a number with a fraction or an exponent.
  /// Kind::Table: an object.
  engine::Kind Kind() const;
  bool Is(engine::Kind kind) const { return Kind() == kind; }
  bool IsNull() const { return Is(engine::Kind::Nothing); }

  // AsBool() to AsObject() throw JsonError if the value has another type, or if the number is too large.
  bool AsBool() const;
  int AsInt() const;
  int64_t AsInteger() const;
  uint64_t AsUnsigned() const;
  float AsFloat() const;    // also for integers
  double AsDouble() const;  // also for integers
  const std::string& AsText() const;
  const Items& AsList() const;
  const Members& AsObject() const;

  /// Converts this value to T, which can also be a class; see JsonReader.
  template <class T>
  T To() const;

  /// Returns the member of an object. Returns a null value if it's missing, or if this is not an object.
  const Json& operator[](std::string_view name) const;
  /// Returns the item of a list. Returns a null value if the index is out of range, or if this is not a list.
  const Json& operator[](int index) const;
  bool Has(std::string_view name) const;

  /// Replaces the member, or adds it at the end. A null value becomes an object.
  Json& Set(std::string name, Json value);
  /// Adds the item at the end. A null value becomes a list.
  /// Returns this list, not the added item.
  Json& Add(Json item);

  /// Where this value begins in the parsed text, from 1. Both are 0 if the value was not parsed.
  int Line() const { return _line; }
  int Column() const { return _column; }
  /// Returns a JsonError that begins with the line and column of this value.
  JsonError Error(std::string_view problem) const;

  /// Compares the values, but not their positions in the text.
  bool operator==(const Json& other) const { return _value == other._value; }

 private:
  friend class JsonParser;
  struct Fraction {
    double value;
    /// The number as a float. Parsed from the text, because rounding the double `value` again could be inexact.
    float single;
    bool isSingle;
    bool operator==(const Fraction& other) const {
      return isSingle || other.isSingle ? single == other.single : value == other.value;
    }
  };
  static std::string FractionText(const Fraction& number);
  void Write(std::string& out, bool indented, int level) const;
  template <class T>
  const T& As(std::string_view wanted) const;

  std::variant<std::monostate, bool, int64_t, uint64_t, Fraction, std::string, Items, Members> _value;
  int _line = 0;
  int _column = 0;
};

/// Reads JSON into C++ values, based on their type descriptions. For a class, the names of the members must match the
/// fields exactly. Unknown members are ignored. A field keeps its value if its member is missing or null. Derived
/// readers can handle some types themselves.
class JsonReader {
 public:
  virtual ~JsonReader() = default;
  /// Reads a value of any type. Throws JsonError if the JSON doesn't match the type.
  void Read(const Json& from, const TypeInfo& type, void* to);
  /// Reads the members of an object into the authored fields of a class.
  void ReadFields(const Json& from, const TypeInfo& type, void* object);

 protected:
  /// Called for each value before the normal reading. An override can read the value itself, and then returns true.
  virtual bool ReadSpecial(const Json& from, const TypeInfo& type, void* to);
  virtual void OnUnknownField(const Json& value, const TypeInfo& type, std::string_view name);
  /// Called if a field can't be read. The default rethrows the error. If an override returns instead, the next field is
  /// read.
  virtual void OnBadField(const JsonError& error, const TypeInfo& type, std::string_view name);

 private:
  void ReadList(const Json& from, const TypeInfo& type, void* to);
  void ReadSet(const Json& from, const TypeInfo& type, void* to);
  void ReadTable(const Json& from, const TypeInfo& type, void* to);
  void ReadShared(const Json& from, const TypeInfo& type, void* to);
  void ReadDate(const Json& from, void* to);
};

/// Converts a value of any type to JSON. Members have the order in which the fields are declared.
Json ToJson(const TypeInfo& type, const void* from);

template <class T>
Json ToJson(const T& value) {
  return ToJson(TypeOf<T>(), &value);
}
template <class T>
T Json::To() const {
  T value{};
  JsonReader().Read(*this, TypeOf<T>(), &value);
  return value;
}
template <class T>
T FromJson(std::string_view text) {
  return Json::Parse(text).To<T>();
}

}  // namespace engine
