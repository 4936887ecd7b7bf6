#include "ui/TranslateString.h"

#include "ui/TranslateManager.h"

TranslateString::TranslateString(std::string textId) : content(std::move(textId)) { Translate(); }

std::string TranslateString::Translate() {
  transContent = TranslateManager::Instance()->Translate(content);
  return transContent;
}

bool TranslateString::IsNullOrEmpty() const { return content.empty(); }
std::string TranslateString::ToString() { return Translate(); }
