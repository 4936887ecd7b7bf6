// All lengths are shares of the field's reach, -1 to 1. uv2.x is the reach in pixels of the screen, so that edges stay
// sharp at every size.
shader Text/DistanceField
_MainTex texture clear
_FaceColor colour 1 1 1 1
_FaceDilate float 0
_OutlineColor colour 0 0 0 1
_OutlineWidth float 0
_UnderlayColor colour 0 0 0 0
_UnderlayOffsetX float 0
_UnderlayOffsetY float 0
_UnderlayDilate float 0
_UnderlaySoftness float 0
_FieldStep vector 0 0 0 0
---
// How far inside the letter: 0 on its edge, 1 a whole reach within.
float Inside(vec2 at) { return texture(_MainTex, at).a * 2.0 - 1.0; }

vec4 Over(vec4 top, vec4 below) {
  float a = top.a + below.a * (1.0 - top.a);
  return vec4((top.rgb * top.a + below.rgb * below.a * (1.0 - top.a)) / max(a, 0.001), a);
}

vec4 Shade() {
  float sharp = max(uv2.x, 0.75);
  float inside = Inside(uv) + _FaceDilate;
  float face = clamp((inside - _OutlineWidth * 0.5) * sharp + 0.5, 0.0, 1.0);
  float line = clamp((inside + _OutlineWidth * 0.5) * sharp + 0.5, 0.0, 1.0);
  vec4 letter = mix(_OutlineColor, _FaceColor, _OutlineWidth > 0.0 ? face : 1.0);
  letter.a *= line;
  if (_UnderlayColor.a > 0.0) {
    float below = Inside(uv - vec2(_UnderlayOffsetX, _UnderlayOffsetY) * _FieldStep.xy) + _UnderlayDilate + _FaceDilate + _OutlineWidth * 0.5;
    float soft = sharp / (1.0 + _UnderlaySoftness * sharp);
    vec4 under = _UnderlayColor;
    under.a *= clamp(below * soft + 0.5, 0.0, 1.0);
    letter = Over(letter, under);
  }
  return letter * colour;
}
