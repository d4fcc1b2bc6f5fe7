// The marks that show a skill's range: a faint filling inside a line that is some pixels wide at any size.

#ifdef FRAGMENT
uniform vec4 _Tint;
uniform float _Filling;     // the alpha inside the line
uniform float _RingRadius;  // round marks: the hole, as a share of the radius
uniform vec4 _Direction32;  // fans: from the right side inward
uniform float _LeastDist;   // fans: the least hole
uniform float _W;           // strips: the shaft's share of the width
uniform float _RealV;       // strips: the head's share of the length
uniform float _ProgressMinV;

// Turns a number that is 0 on an edge into the pixels from that edge.
float Pixels(float inside) {
    return inside / max(length(vec2(dFdx(inside), dFdy(inside))), 1e-7);
}

// The same for an edge and its mirror image, which lie where `inside` equals `aside` and its negative.
float PixelsBetween(float inside, float aside) {
    return min(Pixels(inside - aside), Pixels(inside + aside));
}

void main() {
    vec2 point = vInBeam.xy / vInBeam.w;
    float fade = 1.0;
#ifdef STRIP
    float along = point.y * 0.5 + 0.5, neck = 1.0 - _RealV;
    float shaft = min(PixelsBetween(_W, point.x), Pixels(neck + _RealV * 0.3 - along));
    float head = min(PixelsBetween(1.0 - along, point.x * _RealV), Pixels(along - neck));
    float inside = min(_RealV > 0.0 ? max(shaft, head) : shaft, Pixels(along));
    if (_ProgressMinV > 0.0) fade = smoothstep(0.3 * _ProgressMinV, _ProgressMinV, along);
#else
    float radius = length(point), hole = max(_RingRadius, _LeastDist);
    float fromHole = Pixels(radius - hole), inside = Pixels(1.0 - radius);
    if (hole > 0.0) inside = min(inside, fromHole);
#ifdef FAN
    inside = min(inside, PixelsBetween(point.y * _Direction32.z, point.x * _Direction32.x));
#endif
#endif
    if (inside < 0.0 || abs(vInBeam.z) > vInBeam.w) discard;

    float lineWidth = uTargetSize.y / 240.0;
    float line = 1.0 - smoothstep(lineWidth - 0.5, lineWidth + 0.5, inside);
    float glow = 0.3 * exp(-inside / (5.0 * lineWidth));
    float alpha = mix(_Filling + glow, 1.0, line) * min(inside, 1.0);
    oColor = vec4(mix(_Tint.rgb, vec3(1.0), 0.35 * line), _Tint.a * alpha * fade);
}
#endif
