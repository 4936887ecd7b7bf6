// The first pass blurs horizontally, the second one vertically.
shader Image/Blur
blend replace
_MainTex texture white
_BlurSize float 1
_Passes float 2
_Pass float 0
---
vec4 Shade() {
  vec2 apart = vec2(1.0 - _Pass, _Pass) * _BlurSize / vec2(textureSize(_MainTex, 0));
  return texture(_MainTex, uv) * 0.4026 + (texture(_MainTex, uv - apart) + texture(_MainTex, uv + apart)) * 0.2442 +
         (texture(_MainTex, uv - 2.0 * apart) + texture(_MainTex, uv + 2.0 * apart)) * 0.0545;
}
