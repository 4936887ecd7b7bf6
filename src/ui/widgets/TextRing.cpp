#include "ui/widgets/TextRing.h"

#include "engine/files/text/Text.h"

TextRing::TextRing(std::vector<std::string> values) : _texts(std::move(values)) {
  _texts.emplace(_texts.begin(), Blank);
}

std::vector<std::string> TextRing::ReversedAfterFirst() const {
  std::vector<std::string> texts = _texts;
  std::reverse(texts.begin() + 1, texts.end());
  return texts;
}

void TextRing::SelectAndRotateTo(const std::string& text) {
  const bool known = std::ranges::count(_texts, text) > 0;
  auto first = std::ranges::find(_texts, known ? text : Blank);
  if (first == _texts.end()) return;
  std::ranges::rotate(_texts, first);
  if (known) std::erase(_texts, Blank);
}

const std::string& TextRing::At(int index) const {
  const int count = static_cast<int>(_texts.size());
  return _texts[(index % count + count) % count];
}

int TextRing::NumberAt(int index) const { return TryParse<int>(At(index)).value_or(-1); }

int TextRing::IndexOfOrFirst(const std::string& text) const {
  auto found = std::ranges::find(_texts, text);
  return found == _texts.end() ? 0 : static_cast<int>(found - _texts.begin());
}
