// Draws the picture on the screen, `Below()`, in the colours of the night. The alpha of these colours is the strength of
// the night. Bright fields bring back the daylight, in their own colour. Lamps keep their full brightness, and lamps in the
// background add their glow.
shader Image/Night
blend replace
_MainTex texture white
_LampTex texture clear
_BrightTex texture clear
_LampBeyondTex texture clear
_DstColorMid colour 1 1 1 0
_DstColorTop colour 1 1 1 0
---
vec4 Shade() {
  vec3 day = Below().rgb;
  vec4 light = texture(_BrightTex, uv), lamp = texture(_LampTex, uv);
  float grey = dot(day, vec3(0.3, 0.59, 0.11));
  vec4 ramp = mix(_DstColorMid, _DstColorTop, grey);
  vec3 night = mix(day, vec3(grey), 0.3) * ramp.rgb;
  night = night * (1.0 - light.a) + day * light.rgb * 1.08 + light.rgb * light.a * 0.07;
  night = night * (1.0 - lamp.a) + lamp.rgb + texture(_LampBeyondTex, uv).rgb;
  return vec4(mix(day, night, clamp(ramp.a, 0.0, 1.0)), 1.0);
}
