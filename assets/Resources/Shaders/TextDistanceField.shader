// Letters from a distance field. All lengths are shares of the field's reach, -1 to 1; the underlay is the same shape,
// moved, widened and blurred. A text's own colour is that of its letters: outline and underlay only fade with it.
shader Text/DistanceField
_MainTex texture clear
_Reach float 8
_FaceColor colour 1 1 1 1
_FaceDilate float 0
_OutlineColor colour 0 0 0 1
_OutlineWidth float 0
_UnderlayColor colour 0 0 0 0
_UnderlayOffsetX float 0
_UnderlayOffsetY float 0
_UnderlayDilate float 0
_UnderlaySoftness float 0
---
const float Bold = 0.18;

float Field(vec2 at) { return texture(_MainTex, at).a; }
// 0 on a letter's edge, 1 a whole reach within it.
float Inside(float field) { return field * 2.0 - 1.0 + _FaceDilate + uv2.y * Bold; }

vec4 Over(vec4 top, vec4 below) {
  float a = top.a + below.a * (1.0 - top.a);
  return vec4((top.rgb * top.a + below.rgb * below.a * (1.0 - top.a)) / max(a, 0.001), a);
}

vec4 Shade() {
  vec2 size = vec2(textureSize(_MainTex, 0)), across = dFdx(uv) * size, down = dFdy(uv) * size;
  float sharp = _Reach / max(sqrt((dot(across, across) + dot(down, down)) * 0.5), 0.001);  // screen pixels in the reach
  float inside = Inside(Field(uv)), half_line = _OutlineWidth * 0.5;
  float within_line = clamp((inside - half_line) * sharp + 0.5, 0.0, 1.0);
  vec4 face = _FaceColor * vec4(colour.rgb, 1.0), letter = face;
  if (uv2.x > 0.5) return vec4(face.rgb, face.a * within_line * colour.a);  // the letters alone
  if (_OutlineWidth > 0.0) letter = mix(_OutlineColor, face, within_line);
  letter.a *= clamp((inside + half_line) * sharp + 0.5, 0.0, 1.0);
  if (_UnderlayColor.a > 0.0) {
    vec2 off = vec2(_UnderlayOffsetX, _UnderlayOffsetY) * _Reach / size;
    float field = Field(uv - off), below = Inside(field) + _UnderlayDilate + half_line;
    vec4 under = _UnderlayColor;
    under.a *= clamp(below * sharp / (1.0 + _UnderlaySoftness * sharp) + 0.5, 0.0, 1.0);
    under.a *= min(field * 8.0, 1.0);  // a wide one ends softly with the field, not in a box
    letter = Over(letter, under);
  }
  return vec4(letter.rgb, letter.a * colour.a);
}
