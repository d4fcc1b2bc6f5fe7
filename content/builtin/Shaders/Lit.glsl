// Soft light, computed at the vertices: for the ground and the scenery, which cover most of the screen.

VARYING vec4 vColor;
VARYING vec3 vUV;  // z: how much the texture counts

#ifdef VERTEX
uniform vec4 _Color;

void main() {
    mat4x3 toWorld = ToWorld();
    Place(toWorld);
    vec3 normal = NormalInWorld(toWorld, aNormal.xyz);
    vec3 light = mix(uGroundColor, uSkyColor, normal.y * 0.5 + 0.5) + uLightColor * max(dot(normal, uToLight), 0.0);
#ifdef LAMPS
    vColor = vec4(aColor.rgb * mix(vec3(1.0), light, aColor.a), 1.0) * _Color;
#else
    vColor = aColor * _Color * vec4(light, 1.0);
#endif
    vUV = vec3(aUV, aNormal.w);
}
#else
uniform sampler2D _MainTex;
uniform vec3 _EmissionColor;

void main() {
    oColor = vColor;
#ifdef TEXTURED
    oColor *= mix(vec4(1.0), texture(_MainTex, vUV.xy), vUV.z);
#endif
    oColor.rgb += _EmissionColor;
}
#endif
