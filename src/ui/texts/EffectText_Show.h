#pragma once

namespace engine {
class RichText;
}
class EffectText_Jitter;
class EffectText_Show;

/// One letter of a marked text, or one whole tag.
struct EffectText_CharEffectInfo {
  static EffectText_CharEffectInfo Create(const std::string& str, bool needShake, int index);
  /// Puts it behind what is shown, and tells the owner's jitter of it.
  void AppendChar(EffectText_Show& owner, std::string& sb, Ref<RichText> textMesh) const;

  std::string str;
  int Index = 0;  // among the letters that are shown
  bool needShake = false;
};

/// Base of what shows a text with "<shake>" and "</shake>" in it. Without a jitter component the text stays at rest.
class EffectText_Show : public Component {
 public:
  PROPERTY Ref<EffectText_Jitter> ShakeComp() const;
  /// The markers are taken out; all other tags stay.
  static std::vector<EffectText_CharEffectInfo> SplitTags(const std::string& text);

  static constexpr std::string_view TOKEN_BEGIN_SHAKE = "<shake>";
  static constexpr std::string_view TOKEN_STOP_SHAKE = "</shake>";

 protected:
  void OnWake() override;
  /// Forgets the text before.
  void Begin(const std::string& text);
  /// Shows so many entries of the text.
  void ShowUpTo(size_t count);

  std::vector<EffectText_CharEffectInfo> _fullTextArray;
  size_t _shown = 0;
  AUTHORED Ref<RichText> _textComp;            // the object's own when none is named
  AUTHORED Ref<EffectText_Jitter> _shakeComp;  // the same

 private:
  std::string _sb;
};

class EffectText_ShowCharAll : public EffectText_Show {
 public:
  void ShowString(const std::string& text);
};

/// Types the text out. After its object was off, whoever shows it calls RestartShakeCoroutine.
class EffectText_ShowCharOneByOne : public EffectText_Show {
 public:
  void ShowString(const std::string& text);
  /// Until the next text.
  void ShowFaster();
  bool IsShowCompete() const;

  float NormalShowSpeed = 0.04f;  // seconds from one entry to the next
  float FastShowSpeed = 0.005f;

 protected:
  void OnFrame() override;

 private:
  float _currentShowSpeed = 0;
  float _lastShowTime = 0;
};
