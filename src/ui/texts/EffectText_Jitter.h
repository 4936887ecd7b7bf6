#pragma once

namespace engine {
class RichText;
}

/// Lets chosen letters of the text on its object tremble around their places.
class EffectText_Jitter : public Component {
 public:
  /// Counted in code points in the order of writing; tags take no place.
  void AddShakeChar(int index);
  void ClearShakeChar();
  /// The shaking ends when the object is switched off, and begins again only by this.
  void RestartShakeCoroutine();
  /// The shaking, which never ends by itself.
  Routine ShakeText();

  float shakeAmountV = 1;  // across
  float shakeAmountH = 1;  // up and down
  float shakeInterval = 0.1f;

 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnFirstFrame() override;
  void OnDisabled() override;

 private:
  void ON_TEXT_CHANGED(Ref<Component> obj);
  void NoteRestPlaces();
  void ShakeOnce();

  Ref<RichText> textMesh;
  bool hasTextChanged = true;
  bool isStartInit = true;  // the shaking of the first frame runs, or is still to come
  std::vector<int> _shakeTextIndexes;
  std::vector<std::vector<Vector3>> _rest, _shaken;  // the corners of each mesh
  Running _shaking;
};
