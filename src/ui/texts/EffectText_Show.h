#pragma once

namespace engine {
class RichText;
}
class EffectText_Jitter;
class EffectText_Show;

/// One character of a text with shake markers, or one whole tag.
struct EffectText_CharEffectInfo {
  static EffectText_CharEffectInfo Create(const std::string& str, bool needShake, int index);
  /// Appends this entry to the visible text. If the character should shake, tells the owner's EffectText_Jitter.
  void AppendChar(EffectText_Show& owner, std::string& sb, Ref<RichText> textMesh) const;

  std::string str;
  int Index = 0;  // index among the visible characters
  bool needShake = false;
};

/// Base class for showing a text that contains "<shake>" and "</shake>". Without an EffectText_Jitter nothing shakes.
class EffectText_Show : public Component {
 public:
  PROPERTY Ref<EffectText_Jitter> ShakeComp() const;
  /// Splits a text into characters and tags. Removes the shake markers, but keeps all other tags.
  static std::vector<EffectText_CharEffectInfo> SplitCharactersAndTags(const std::string& text);

  static constexpr std::string_view TOKEN_BEGIN_SHAKE = "<shake>";
  static constexpr std::string_view TOKEN_STOP_SHAKE = "</shake>";

 protected:
  void OnWake() override;
  /// Sets a new text and removes the previous one. Nothing is visible until ShowUpTo() is called.
  void SetHiddenText(const std::string& text);
  /// Shows the first `count` characters and tags of the text.
  void ShowUpTo(size_t count);

  std::vector<EffectText_CharEffectInfo> _fullTextArray;
  size_t _shownCount = 0;
  AUTHORED Ref<RichText> _textComp;            // null: the RichText on this object
  AUTHORED Ref<EffectText_Jitter> _shakeComp;  // null: the EffectText_Jitter on this object

 private:
  std::string _sb;
};

class EffectText_ShowCharAll : public EffectText_Show {
 public:
  void ShowString(const std::string& text);
};

/// Shows a text letter by letter. If the object was disabled, the caller must also call RestartShakeCoroutine() on the
/// EffectText_Jitter.
class EffectText_ShowCharOneByOne : public EffectText_Show {
 public:
  void ShowString(const std::string& text);
  /// Shows the rest of the current text faster. The next text starts with normal speed again.
  void ShowFaster();
  bool IsShowCompete() const;

  float NormalShowSpeed = 0.04f;  // seconds between two characters
  float FastShowSpeed = 0.005f;

 protected:
  void OnFrame() override;

 private:
  float _currentShowSpeed = 0;
  float _lastShowTime = 0;
};
