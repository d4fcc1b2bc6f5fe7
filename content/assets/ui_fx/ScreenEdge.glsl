// Colours the edge of the screen. The mesh is a flat ring whose x and z are places on the screen, from -1 to 1, so the
// middle of the picture costs nothing.

VARYING vec2 vPlace;
VARYING vec4 vColor;

#ifdef VERTEX
uniform vec4 _Color;
uniform float _Pulse;  // the share by which it throbs

void main() {
    vPlace = aPosition.xz;
    vColor = vec4(_Color.rgb, _Color.a * (1.0 - _Pulse * (0.5 + 0.5 * sin(uTime * 6.2832))));
    gl_Position = vec4(vPlace, 0.0, 1.0);
}
#else
void main() {
    oColor = vec4(vColor.rgb, vColor.a * smoothstep(0.85, 1.4, length(vPlace)));
}
#endif
