// What full-screen passes share. The file after this one has the fragment's main; without one, COPY copies.

VARYING vec2 vUV;
uniform sampler2D _MainTex;

#ifdef VERTEX
void main() {
    gl_Position = vec4(aPosition, 1.0);
    vUV = aUV;
}
#elif defined(COPY)
void main() {
    oColor = texture(_MainTex, vUV);
}
#endif
