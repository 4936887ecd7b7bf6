// Draws letters from a distance field. All lengths are in units of the field's range, from -1 to 1. The underlay is the
// letter's shape again, but moved, widened and blurred. The text's own colour changes only the letters; its alpha also
// fades outline and underlay. `uv2.x` selects what is drawn: 0 the letters, 1 outline and underlay, 2 both. Its fraction
// differs between neighbouring letters.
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
// Returns 0 on the edge of a letter, and 1 at the full range of the field inside it.
float Inside(float field) { return field * 2.0 - 1.0 + _FaceDilate + uv2.y * Bold; }

vec4 Shade() {
  vec2 size = vec2(textureSize(_MainTex, 0)), across = dFdx(uv) * size, down = dFdy(uv) * size;
  float sharp = _Reach / max(sqrt((dot(across, across) + dot(down, down)) * 0.5), 0.001);  // the field's range in screen pixels
  float inside = Inside(Field(uv)), half_line = _OutlineWidth * 0.5;
  float within_line = clamp((inside - half_line) * sharp + 0.5, 0.0, 1.0), letter = _FaceColor.a * within_line;
  vec3 face = _FaceColor.rgb * colour.rgb;
  float turn = fract(uv2.x) * 0.0004;  // where letters overlap, a pixel belongs to the letter in which it is deeper
  depth = 0.4 - 0.1 * inside + turn;
  if (uv2.x < 0.5) return vec4(face, letter * colour.a);

  float outer = clamp((inside + half_line) * sharp + 0.5, 0.0, 1.0), under = 0.0;
  float line = _OutlineWidth > 0.0 ? _OutlineColor.a * outer * (1.0 - within_line) : 0.0;
  if (_UnderlayColor.a > 0.0) {
    vec2 off = vec2(_UnderlayOffsetX, _UnderlayOffsetY) * _Reach / size;
    float field = Field(uv - off), below = Inside(field) + _UnderlayDilate + half_line;
    under = clamp(below * sharp / (1.0 + _UnderlaySoftness * sharp) + 0.5, 0.0, 1.0);
    under *= min(field * 8.0, 1.0);  // a wide underlay fades with the field; otherwise its rectangle would be visible
    if (outer == 0.0) depth = 0.8 - 0.05 * below + turn;
    under *= _UnderlayColor.a * (1.0 - line - letter);
  }
  vec4 shown = vec4(_OutlineColor.rgb, 1.0) * line + vec4(_UnderlayColor.rgb, 1.0) * under;
  if (uv2.x > 1.5)
    shown += vec4(face, 1.0) * letter;
  else
    shown /= max(1.0 - letter, 0.001);  // the letter is drawn over this and hides its share
  return vec4(shown.rgb / max(shown.a, 0.001), shown.a * colour.a);
}
