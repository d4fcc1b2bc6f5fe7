// Moves each vertex along the sunlight until it lies on the floor.

#ifdef VERTEX
uniform float _Floor;
uniform vec2 _Shores;

void main() {
    vec3 world = ToWorld() * vec4(aPosition, 1.0);
    vec2 flattened = world.xz - uToLight.xz * max(world.y, 0.0) / max(uToLight.y, 0.1);
    gl_Position = uWorldToClip * vec4(flattened.x, _Floor, clamp(flattened.y, _Shores.x, _Shores.y), 1.0);
}
#else
uniform vec3 _ShadowColor;

void main() {
    oColor = vec4(_ShadowColor, 1.0);
}
#endif
