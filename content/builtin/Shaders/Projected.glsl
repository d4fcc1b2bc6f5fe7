// What the materials of projectors share. The file after this one has the fragment's main.

VARYING vec4 vInBeam;

#ifdef VERTEX
void main() {
    vInBeam = uWorldToProjector * vec4(Place(ToWorld()), 1.0);
}
#else
// Where this pixel lies across the beam, from 0 to 1. A pixel outside the beam is dropped.
vec2 BeamUV() {
    if (any(greaterThan(abs(vInBeam.xyz), vInBeam.www))) discard;
    return vInBeam.xy / vInBeam.w * 0.5 + 0.5;
}
#endif
