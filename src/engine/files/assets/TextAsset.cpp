#include "engine/files/assets/TextAsset.h"

#include "engine/files/text/Text.h"

namespace engine {

TextAsset::TextAsset(std::string name, Bytes bytes) : _name(std::move(name)), _bytes(std::move(bytes)) {}

const std::string& TextAsset::Name() const { return _name; }
const Bytes& TextAsset::Data() const { return _bytes; }

const std::string& TextAsset::Text() const {
  constexpr std::string_view Mark = "\xEF\xBB\xBF";
  if (!_text) {
    _text = DecodeUtf8(_bytes);
    if (_text->starts_with(Mark)) _text->erase(0, Mark.size());
  }
  return *_text;
}

}  // namespace engine
