// A texture times a colour, without light: for screens, particles, lines and the sky.

VARYING vec4 vColor;
VARYING vec3 vUV;  // z: how much the texture counts
#ifdef CLIPPED
VARYING vec2 vWorld;
#endif

#ifdef VERTEX
uniform vec4 _TintColor;
uniform vec2 _Scroll;  // how far the texture moves in a second

void main() {
    vec3 world = Place(ToWorld());
    vColor = aColor * _TintColor;
    vUV = vec3(aUV + fract(_Scroll * uTime), aNormal.w);
#ifdef CLIPPED
    vWorld = world.xy;
#endif
}
#else
uniform sampler2D _MainTex;
uniform sampler2D _GlyphTex;
uniform vec4 _Area;  // left, bottom, right and top in the world
uniform float _MinX, _MinY, _MaxX, _MaxY;

void main() {
#ifdef GLYPHS
    // Texts, pictures and plain colours come in one draw.
    oColor = vColor;
    if (vUV.z > 0.5) oColor *= textureLod(_MainTex, vUV.xy, 0.0);
    if (vUV.z < -0.5) oColor *= textureLod(_GlyphTex, vUV.xy, 0.0);
#else
    oColor = vColor * mix(vec4(1.0), texture(_MainTex, vUV.xy), vUV.z);
#endif
#ifdef GRAY
    oColor.rgb = vec3(dot(oColor.rgb, vec3(0.3, 0.59, 0.11)));
#endif
#ifdef CLIPPED
    vec2 inside = step(max(_Area.xy, vec2(_MinX, _MinY)), vWorld) * step(vWorld, min(_Area.zw, vec2(_MaxX, _MaxY)));
    oColor.a *= inside.x * inside.y;
#endif
}
#endif
