layout(location = 0) in vec3 place;
layout(location = 1) in vec4 direction;  // w: 1 for what glows by itself
layout(location = 2) in vec4 paint;      // a: how open the place lies
layout(location = 3) in vec4 uvs;        // both pairs
layout(location = 4) in vec4 bones;      // w: which of several joined objects
#ifdef SKINNED
layout(location = 5) in vec4 weights;
#endif

uniform highp sampler2D objects;  // five rows an object, three a bone
uniform int firstRow;

vec4 row(int index) { return texelFetch(objects, ivec2(index & 1023, index >> 10), 0); }
mat3x4 matrixAt(int index) { return mat3x4(row(index), row(index + 1), row(index + 2)); }

#ifndef SHADOW
// A triangle's edge covers pixels whose centres lie beside it. Light read there would fall below zero, to black and coloured
// dots, so it is read inside. Shadows are not: they would move.
centroid out vec4 color;
out vec4 uv;
out vec3 onShadowMap;
#ifdef PER_PIXEL
out vec3 position;
out vec3 normal;
centroid out vec2 openAndGlow;
#else
centroid out vec3 lightAround;
centroid out vec3 lightRim;
centroid out float lightSun;
#endif
#endif

void main() {
    int object = firstRow + (gl_InstanceID + int(bones.w)) * 5;
#ifdef SKINNED
    int firstBone = int(row(object + 4).z);
    mat3x4 world = matrixAt(firstBone + 3 * int(bones.x)) * weights.x + matrixAt(firstBone + 3 * int(bones.y)) * weights.y;
#else
    mat3x4 world = matrixAt(object);
#endif
    vec3 worldPlace = vec4(place, 1.0) * world;
#ifdef SHADOW
    gl_Position = shadowProjection * vec4(worldPlace, 1.0);
#else
    vec3 worldNormal = normalize(vec4(direction.xyz, 0.0) * world);
    gl_Position = viewProjection * vec4(worldPlace, 1.0);
    color = vec4(paint.rgb, 1.0) * row(object + 3);
    uv = uvs + row(object + 4).xyxy;
    // Read a little off the surface, which would else shade itself.
    onShadowMap = 0.5 + 0.5 * (shadowProjection * vec4(worldPlace + 0.012 * worldNormal, 1.0)).xyz;
#ifdef PER_PIXEL
    position = worldPlace;
    normal = worldNormal;
    openAndGlow = vec2(paint.a, direction.w);
#else
    Lighting light = lightAt(worldPlace, worldNormal, paint.a);
    bool glows = direction.w > 0.5;
    lightAround = glows ? vec3(3.0) : light.around;
    lightRim = glows ? vec3(0.0) : light.rim;
    lightSun = glows ? 0.0 : light.sun;
#endif
#endif
}
