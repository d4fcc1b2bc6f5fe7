// Lets bright things glow: BRIGHT keeps what is above the threshold, BLUR spreads it, and COMPOSE adds it to the frame.

#ifdef FRAGMENT
uniform vec4 _MainTex_TexelSize;
uniform vec4 _Parameter;  // the blur's size, 0, the intensity, the threshold
uniform vec3 _ColorMix;
uniform sampler2D _Bloom;

#if defined(SEVEN)
#define REACH 3
#elif defined(Three)
#define REACH 1
#else
#define REACH 2
#endif

vec3 At(vec2 texels) {
    return texture(_MainTex, vUV + texels * _MainTex_TexelSize.xy).rgb;
}

void main() {
#if defined(BRIGHT)
#ifdef HightSampling
    vec3 color = (At(vec2(-1, -1)) + At(vec2(1, -1)) + At(vec2(-1, 1)) + At(vec2(1, 1))) * 0.25;
#else
    vec3 color = At(vec2(0));
#endif
    oColor = vec4(max(color - _Parameter.w, 0.0) * _Parameter.z, 1.0);
#elif defined(COMPOSE)
    oColor = texture(_MainTex, vUV);
#ifdef BloomView
    oColor.rgb = vec3(0.0);
#endif
    oColor.rgb += texture(_Bloom, vUV).rgb * _ColorMix;
#else
#ifdef ACROSS
    vec2 way = vec2(_Parameter.x * 1.5, 0.0);
#else
    vec2 way = vec2(0.0, _Parameter.x * 1.5);
#endif
    vec3 sum = vec3(0.0);
    for (int tap = -REACH; tap <= REACH; ++tap)
        sum += At(way * float(tap)) * float(REACH + 1 - abs(tap));
    oColor = vec4(sum / float((REACH + 1) * (REACH + 1)), 1.0);
#endif
}
#endif
