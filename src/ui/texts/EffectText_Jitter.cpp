#include "ui/texts/EffectText_Jitter.h"

#include "engine/ui/TextGraphic.h"

void EffectText_Jitter::OnWake() { textMesh = Object()->Get<RichText>(); }

void EffectText_Jitter::OnEnabled() { TextGraphic::Rebuilt().Add({this, &EffectText_Jitter::ON_TEXT_CHANGED}); }

void EffectText_Jitter::OnFirstFrame() {
  isStartInit = false;
  RestartShakeCoroutine();
  isStartInit = true;
}

void EffectText_Jitter::OnDisabled() {
  TextGraphic::Rebuilt().Remove({this, &EffectText_Jitter::ON_TEXT_CHANGED});
  _shaking.Stop();
  isStartInit = false;
}

void EffectText_Jitter::ON_TEXT_CHANGED(Ref<Component> obj) {
  if (obj.Get() == textMesh.Get()) hasTextChanged = true;
}

void EffectText_Jitter::AddShakeChar(int index) { _shakeTextIndexes.push_back(index); }

void EffectText_Jitter::ClearShakeChar() {
  if (textMesh && !_shakeTextIndexes.empty())
    textMesh->MarkVerticesChanged();  // moves the letters back to their places
  _shakeTextIndexes.clear();
}

void EffectText_Jitter::RestartShakeCoroutine() {
  if (isStartInit) return;
  textMesh->MarkVerticesChanged();
  _shaking.Stop();
  _shaking = StartRoutine(ShakeText());
}

Routine EffectText_Jitter::ShakeText() {
  for (const Ref self(this); self;) {
    const bool rests = _shakeTextIndexes.empty();
    if (!rests) ShakeOnce();
    co_await Seconds(rests ? 0 : shakeInterval);
  }
}

void EffectText_Jitter::StoreRestPositions() {
  const TextInfo& info = textMesh->Info();
  _originalVertices.resize(info.meshes.size());
  for (size_t mesh = 0; mesh < _originalVertices.size(); ++mesh) {
    _originalVertices[mesh].clear();
    for (const Vertex& corner : info.meshes[mesh].corners) _originalVertices[mesh].push_back(corner.position);
  }
  _shakenVertices = _originalVertices;
  hasTextChanged = false;
}

void EffectText_Jitter::ShakeOnce() {
  // Read `hasTextChanged` after the call of Info(): if the text has changed, Info() updates it and calls
  // ON_TEXT_CHANGED().
  const std::vector<TextChar>& letters = textMesh->Info().chars;
  if (hasTextChanged) StoreRestPositions();
  for (int index : _shakeTextIndexes) {
    if (index < 0 || index >= std::ssize(letters) || !letters[index].visible) continue;
    const TextChar& letter = letters[index];
    const Vector3 offset{Random::Float(-shakeAmountV, shakeAmountV), Random::Float(-shakeAmountH, shakeAmountH), 0};
    for (int corner = letter.firstVertex; corner < letter.firstVertex + letter.vertexCount; ++corner)
      _shakenVertices[letter.mesh][corner] = _originalVertices[letter.mesh][corner] + offset;
  }
  for (int mesh = 0; mesh < std::ssize(_shakenVertices); ++mesh)
    textMesh->SetVertexPositions(mesh, _shakenVertices[mesh]);
}
