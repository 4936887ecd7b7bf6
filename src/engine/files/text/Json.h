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

/// Broken JSON, or a value of another kind than asked for; the text begins with line and column where they are known.
class JsonError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// A JSON value. Members keep their order, and whole numbers are told from those with a fraction. Free on every thread.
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

  /// Takes comments (// and /* */) too. Throws JsonError.
  static Json Parse(std::string_view text);
  /// Compact, or four blanks a level; characters outside ASCII as \u escapes.
  std::string Write(bool indented = false) const;

  /// Nothing (null), Bool, Integer, Number (with a fraction or exponent), Text, List or Table (an object).
  engine::Kind Kind() const;
  bool Is(engine::Kind kind) const { return Kind() == kind; }
  bool IsNull() const { return Is(engine::Kind::Nothing); }

  // The value as this kind; another kind, or a number that does not fit, throws JsonError.
  bool AsBool() const;
  int AsInt() const;
  int64_t AsInteger() const;
  uint64_t AsUnsigned() const;
  float AsFloat() const;    // whole numbers too
  double AsDouble() const;  // whole numbers too
  const std::string& AsText() const;
  const Items& AsList() const;
  const Members& AsObject() const;

  /// A value of any kind, a record too; see JsonReader.
  template <class T>
  T To() const;

  /// The member of an object; null when it is absent or this is no object.
  const Json& operator[](std::string_view name) const;
  /// The item of a list; null beyond its end or when this is no list.
  const Json& operator[](int index) const;
  bool Has(std::string_view name) const;

  /// Replaces the member or puts it behind the others; null becomes an object.
  Json& Set(std::string name, Json value);
  /// Puts an item behind the others; null becomes a list.
  Json& Add(Json item);

  /// Where the value begins in the text it was read from, from 1; 0 for one that was made.
  int Line() const { return _line; }
  int Column() const { return _column; }
  /// A JsonError that begins with this place.
  JsonError Error(std::string_view problem) const;

  /// Places do not count.
  bool operator==(const Json& other) const { return _value == other._value; }

 private:
  friend class JsonParser;
  struct Fraction {
    double value;
    float single;  // rounded from the text itself, not from the double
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

/// Fills values by their description: records by exact member names, unknown members ignored, absent and null ones left
/// as they are. Templates derive from it for what only they know.
class JsonReader {
 public:
  virtual ~JsonReader() = default;
  /// Any kind of value. Throws JsonError for one that does not fit.
  void Read(const Json& from, const TypeInfo& type, void* to);
  /// The members of an object into the authored fields of a class.
  void ReadFields(const Json& from, const TypeInfo& type, void* object);

 protected:
  /// Has the first look at each value; true when it has filled it.
  virtual bool ReadSpecial(const Json& from, const TypeInfo& type, void* to);
  virtual void OnUnknownField(const Json& value, const TypeInfo& type, std::string_view name);
  /// A field whose value does not fit. Throws the error on; who returns goes on with the next field.
  virtual void OnBadField(const JsonError& error, const TypeInfo& type, std::string_view name);

 private:
  void ReadList(const Json& from, const TypeInfo& type, void* to);
  void ReadSet(const Json& from, const TypeInfo& type, void* to);
  void ReadTable(const Json& from, const TypeInfo& type, void* to);
  void ReadShared(const Json& from, const TypeInfo& type, void* to);
  void ReadDate(const Json& from, void* to);
};

/// A value of any kind, members in the order of declaration.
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
