// Only where something is: for the camera that makes a shadow texture.

#ifdef VERTEX
void main() {
    Place(ToWorld());
}
#else
void main() {
    oColor = vec4(0.0, 0.0, 0.0, 1.0);
}
#endif
