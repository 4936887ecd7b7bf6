#pragma once
#include "engine/files/text/Text.h"

namespace engine {

/// Parameter type of functions that only need a text. Scripts can pass a value of any type, which is converted with
/// tostring().
class AnyText {
 public:
  AnyText() = default;
  template <class T>
    requires(std::is_convertible_v<const T&, std::string_view>)
  AnyText(const T& text) : _text(std::string_view(text)) {}
  template <class T>
    requires(std::is_arithmetic_v<T> || std::is_enum_v<T>)
  AnyText(T value) : _text(ToText(value)) {}
  const std::string& Text() const { return _text; }

 private:
  std::string _text;
};

template <>
struct describe::Describe<AnyText> {
  static void Fill(TypeInfo& type) { type.name = "AnyText"; }
};

}  // namespace engine
