// A pale, see-through ball that is strongest at its rim. Only a player needs it, whose camera is high above the pitch:
// from the low one of a celebration it would cover the scorer's face.

VARYING float vEdge;
VARYING vec3 vPaint;

#ifdef VERTEX
void main() {
    mat4x3 toWorld = ToWorld();
    vec3 world = Place(toWorld);
    vEdge = 1.0 - dot(NormalInWorld(toWorld, aNormal.xyz), normalize(uEye - world));
    vPaint = aColor.rgb;
}
#else
const float lowest = 8.0;  // metres

void main() {
    if (uEye.y < lowest) discard;
    oColor = vec4(vPaint, mix(0.4, 0.9, smoothstep(0.45, 0.6, vEdge)));
}
#endif
