// What the engine gives to every shader. A pass names this file first.

uniform mat4 uWorldToClip;
uniform vec3 uEye;
uniform vec2 uTargetSize;  // in pixels
uniform float uTime;       // scaled seconds; it begins anew every hour
uniform vec3 uToLight;
uniform vec3 uLightColor;
uniform vec3 uSkyColor;
uniform vec3 uGroundColor;
// A uniform vec4 named like a texture and ending in _TexelSize gets 1/width, 1/height, width and height.

#ifdef VERTEX
#define VARYING out

layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec2 aUV;
layout(location = 2) in vec4 aColor;
layout(location = 3) in vec4 aNormal;   // w: how much the texture counts
layout(location = 4) in vec4 aOutward;  // w: the joint

uniform mat4 uWorldToProjector;  // in a projector's material: into its beam, -1 to 1 on each axis

// A projector draws a surface a second time, and must get the very same depth.
invariant gl_Position;

#ifdef JOINTED
uniform vec4 uJoints[192];
mat4x3 ToWorld() {
    int row = int(aOutward.w * 127.0 + 0.5) * 3;
    return transpose(mat3x4(uJoints[row], uJoints[row + 1], uJoints[row + 2]));
}
#else
uniform mat4 uToWorld;
mat4x3 ToWorld() {
    return mat4x3(uToWorld);
}
#endif

// Sets gl_Position, and returns the vertex's place in the world.
vec3 Place(mat4x3 toWorld) {
    vec3 world = toWorld * vec4(aPosition, 1.0);
    gl_Position = uWorldToClip * vec4(world, 1.0);
    return world;
}

// Keeps a normal upright on a surface that is scaled unevenly.
vec3 NormalInWorld(mat4x3 toWorld, vec3 normal) {
    mat3 axes = mat3(toWorld);
    vec3 squares = vec3(dot(axes[0], axes[0]), dot(axes[1], axes[1]), dot(axes[2], axes[2]));
    vec3 turned = axes * (normal / (squares + 1e-12));
    return turned * inversesqrt(dot(turned, turned) + 1e-20);
}

#else
#define VARYING in
out vec4 oColor;
#endif
