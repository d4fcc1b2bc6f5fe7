VARYING vec2 vUV;

#ifdef VERTEX
void main() {
    Place(ToWorld());
    vUV = aUV;
}
#else
uniform sampler2D _MainTex;
uniform vec4 _Tint;

void main() {
    oColor = texture(_MainTex, vUV) * _Tint;
}
#endif
