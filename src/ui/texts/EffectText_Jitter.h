#pragma once

namespace engine {
class RichText;
}

/// Shakes some letters of the text on its object.
class EffectText_Jitter : public Component {
 public:
  /// Adds a letter by its index in the text: in code points, in writing order, without tags.
  void AddShakeChar(int index);
  void ClearShakeChar();
  /// Starts the shaking again. Call this after the object was disabled, because disabling stops the shaking.
  void RestartShakeCoroutine();
  /// Shakes the letters until the routine is stopped.
  Routine ShakeText();

  float shakeAmountV = 1;  // maximum horizontal offset
  float shakeAmountH = 1;  // maximum vertical offset: V and H are swapped, but prefabs use these names
  float shakeInterval = 0.1f;

 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnFirstFrame() override;
  void OnDisabled() override;

 private:
  void ON_TEXT_CHANGED(Ref<Component> obj);
  void StoreRestPositions();
  void ShakeOnce();

  Ref<RichText> textMesh;
  bool hasTextChanged = true;
  /// True until the component is first disabled. Until then the shaking starts by itself, and RestartShakeCoroutine()
  /// does nothing.
  bool isStartInit = true;
  std::vector<int> _shakeTextIndexes;
  std::vector<std::vector<Vector3>> _originalVertices,
      _shakenVertices;  // vertex positions of each mesh, without and with shaking
  Running _shaking;
};
