// Characters and props: soft light from the upper left, warm shadows, and a darker rim. "_Alpha" is passed in the vertex
// colours, so that a prop can fade independently of the character that holds it.
shader Models/Soft
opaque _Color _Alpha
_Color colour 1 1 1 1
_Alpha float 1
---
const vec3 Light = vec3(-0.42, 0.54, -0.73), Shine = vec3(-0.27, 0.36, -0.893), Shadow = vec3(0.76, 0.66, 0.72);

vec4 Shade() {
  depth = uv.x;
  vec3 normal = normalize(vec3(uv2, uv.y));
  vec3 lit = colour.rgb * mix(Shadow, vec3(1.04), smoothstep(-0.35, 0.85, dot(normal, Light)));
  lit += 0.09 * pow(max(dot(normal, Shine), 0.0), 20.0);
  lit = mix(lit, lit * lit * 0.72, 0.65 * (1.0 - smoothstep(0.05, 0.45, -normal.z)));
  return vec4(lit, colour.a) * _Color;
}
