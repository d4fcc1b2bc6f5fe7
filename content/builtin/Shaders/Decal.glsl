#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform sampler2D _ShadowTex;
uniform vec4 _Tint;

void main() {
#ifdef SHADOW
    oColor = vec4(_Tint.rgb, _Tint.a * texture(_ShadowTex, BeamUV()).a);
#else
    oColor = _Tint * texture(_MainTex, BeamUV());
#endif
}
#endif
