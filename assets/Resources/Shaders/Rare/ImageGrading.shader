shader Image/Grading
blend replace
_MainTex texture white
_Brightness float 1
_Saturation float 1
_Contrast float 1
---
vec4 Shade() {
  vec4 p = texture(_MainTex, uv);
  vec3 bright = p.rgb * _Brightness;
  vec3 saturated = mix(vec3(dot(bright, vec3(0.2125, 0.7154, 0.0721))), bright, _Saturation);
  return vec4(mix(vec3(0.5), saturated, _Contrast), p.a);
}
