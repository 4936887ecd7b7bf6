#include "ui/texts/EffectText_Show.h"

#include "engine/ui/TextGraphic.h"
#include "ui/TranslateManager.h"
#include "ui/texts/EffectText_Jitter.h"

namespace {

/// Returns the tag or the character (code point) at the start of the text.
std::string_view FirstTagOrCharacter(std::string_view text) {
  if (text[0] == '<')
    if (size_t end = text.find_first_of(">\n"); end != text.npos && text[end] == '>') return text.substr(0, end + 1);
  size_t length = 1;
  while (length < text.size() && (text[length] & 0xC0) == 0x80) ++length;
  return text.substr(0, length);
}

/// Returns the number of visible characters. Tags that are unknown or that close nothing are displayed as text, so they
/// are counted, too.
int CountVisibleLetters(std::string_view text) {
  TaggedText tagged;
  tagged.Read(text, 1);
  return static_cast<int>(tagged.letters.size());
}

}  // namespace

EffectText_CharEffectInfo EffectText_CharEffectInfo::Create(const std::string& str, bool needShake, int index) {
  return {str, index, needShake};
}

void EffectText_CharEffectInfo::AppendChar(EffectText_Show& owner, std::string& sb, Ref<RichText> textMesh) const {
  sb += str;
  textMesh->SetText(sb);
  if (const auto jitter = owner.ShakeComp(); jitter && needShake) jitter->AddShakeChar(Index);
}

void EffectText_Show::OnWake() {
  if (!_textComp) _textComp = Object()->Get<RichText>();
  if (!_shakeComp) _shakeComp = Object()->Get<EffectText_Jitter>();
  TranslateManager::Instance()->InitTextMeshProComponent(_textComp);
}

Ref<EffectText_Jitter> EffectText_Show::ShakeComp() const { return _shakeComp; }

std::vector<EffectText_CharEffectInfo> EffectText_Show::SplitCharactersAndTags(const std::string& text) {
  std::vector<EffectText_CharEffectInfo> entries;
  bool shaking = false;
  int position = 0;
  std::string kept;
  for (std::string_view rest = text; !rest.empty();) {
    const std::string_view entry = FirstTagOrCharacter(rest);
    rest.remove_prefix(entry.size());
    if (entry == TOKEN_BEGIN_SHAKE || entry == TOKEN_STOP_SHAKE) {
      shaking = entry == TOKEN_BEGIN_SHAKE;
      continue;
    }
    const bool isTag = entry.size() > 1 && entry[0] == '<';
    entries.push_back(EffectText_CharEffectInfo::Create(std::string(entry), shaking && !isTag, position));
    kept += entry;
    position = isTag ? CountVisibleLetters(kept) : position + 1;
  }
  return entries;
}

void EffectText_Show::SetHiddenText(const std::string& text) {
  if (_shakeComp) _shakeComp->ClearShakeChar();
  _fullTextArray = SplitCharactersAndTags(text);
  _shownCount = 0;
  _sb.clear();
}

void EffectText_Show::ShowUpTo(size_t count) {
  for (; _shownCount < count; ++_shownCount) _fullTextArray.at(_shownCount).AppendChar(*this, _sb, _textComp);
}

void EffectText_ShowCharAll::ShowString(const std::string& text) {
  SetHiddenText(text);
  _textComp->SetText("");
  ShowUpTo(_fullTextArray.size());
  if (_shakeComp && text.find(TOKEN_BEGIN_SHAKE) != text.npos) _shakeComp->RestartShakeCoroutine();
}

void EffectText_ShowCharOneByOne::ShowString(const std::string& text) {
  SetHiddenText(text);
  _lastShowTime = Clock::Time();
  _currentShowSpeed = NormalShowSpeed;
}

void EffectText_ShowCharOneByOne::ShowFaster() { _currentShowSpeed = FastShowSpeed; }

bool EffectText_ShowCharOneByOne::IsShowCompete() const { return _shownCount == _fullTextArray.size(); }

void EffectText_ShowCharOneByOne::OnFrame() {
  size_t due = _shownCount;
  for (; due < _fullTextArray.size() && _lastShowTime < Clock::Time(); ++due) _lastShowTime += _currentShowSpeed;
  ShowUpTo(due);
}
