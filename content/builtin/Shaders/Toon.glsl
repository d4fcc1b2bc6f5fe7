// Two tones with a soft border, and a rim of light. With OUTLINE it draws a larger, dark hull instead, from inside.

VARYING vec4 vColor;
VARYING vec3 vUV;  // z: how much the texture counts
#ifndef OUTLINE
VARYING vec3 vNormal;
VARYING vec3 vToEye;
#endif

#ifdef VERTEX
uniform vec4 _Color;
uniform float _OutlineWidth;  // in pixels of a picture that is 720 high

void main() {
    mat4x3 toWorld = ToWorld();
    vec3 world = Place(toWorld);
    vColor = aColor * _Color;
    vUV = vec3(aUV, aNormal.w);
#ifdef OUTLINE
    // The hull grows by the length that so many pixels have at this distance.
    float pixelsPerUnit = length(vec3(uWorldToClip[0].y, uWorldToClip[1].y, uWorldToClip[2].y)) * 360.0 / gl_Position.w;
    world += NormalInWorld(toWorld, aOutward.xyz) * _OutlineWidth / pixelsPerUnit;
    gl_Position = uWorldToClip * vec4(world, 1.0);
#else
    vNormal = NormalInWorld(toWorld, aNormal.xyz);
    vToEye = normalize(uEye - world);
#endif
}
#else
uniform sampler2D _MainTex;
uniform vec3 _FlashColor;
uniform vec3 _EmissionColor;
uniform vec3 _OutlineColor;
uniform vec4 _GrowColor;
uniform float _GrowPower;
uniform float _GrowIntensity;

void main() {
    vec4 paint = vColor * mix(vec4(1.0), texture(_MainTex, vUV.xy), vUV.z);
#ifdef _ALPHATEST_ON
    if (paint.a < 0.5) discard;
#endif
#ifdef OUTLINE
    oColor = vec4(_OutlineColor + paint.rgb * 0.16, paint.a);
#else
    vec3 normal = normalize(vNormal);
    float sun = smoothstep(0.08, 0.2, dot(normal, uToLight));
    float edge = 1.0 - clamp(dot(normal, vToEye), 0.0, 1.0);
    vec3 light = mix(uGroundColor, uSkyColor, normal.y * 0.25 + 0.75) * 1.42 + uLightColor * sun * 0.42;
    // Shade deepens a colour; only darkened, skin would turn grey.
    light *= mix(paint.rgb * 0.35 + 0.65, vec3(1.0), sun);
    oColor = vec4(paint.rgb * light + smoothstep(0.62, 0.72, edge) * sun * 0.14, paint.a);
    oColor.rgb += _FlashColor + _EmissionColor;
#ifdef AFT_CHARACTER_GROW
    // The glow also shows on a body that is otherwise invisible.
    float glow = clamp(pow(max(edge, 1e-4), _GrowPower) * _GrowIntensity * 1.5, 0.0, 1.0) * _GrowColor.a;
    float alpha = max(oColor.a, glow);
    oColor = vec4(mix(oColor.rgb, _GrowColor.rgb, glow / max(alpha, 1e-4)), alpha);
#endif
#endif
}
#endif
