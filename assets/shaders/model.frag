centroid in vec4 color;
in vec4 uv;
in vec3 onShadowMap;
#ifdef PER_PIXEL
in vec3 position;
in vec3 normal;
centroid in vec2 openAndGlow;
#else
centroid in vec3 lightAround;
centroid in vec3 lightRim;
centroid in float lightSun;
#endif
out vec4 result;

uniform sampler2DShadow shadowMap;

struct Surface {
    vec4 Color;  // as it appears on the screen
    vec2 Uv;
    vec2 Uv2;
#ifdef PER_PIXEL
    vec3 Normal;
    vec3 View;  // towards the eye
    float Gloss;
    float Glow;
#endif
};
void Shade(inout Surface s);  // the material's own part follows

#ifdef SHADOWED
float lit(vec2 shift) { return texture(shadowMap, vec3(onShadowMap.xy + shift, min(onShadowMap.z, 1.0) - 0.0006)); }

/// The share of the sun that arrives, averaged over neighbours for a soft edge.
float sunShare() {
    float step = 1.25 / float(textureSize(shadowMap, 0).x);
    float corners = lit(vec2(step, step)) + lit(vec2(step, -step)) + lit(vec2(-step, step)) + lit(vec2(-step, -step));
#ifdef FINE_SHADOWS
    float sides = lit(vec2(step, 0.0)) + lit(vec2(-step, 0.0)) + lit(vec2(0.0, step)) + lit(vec2(0.0, -step));
    float share = (corners + sides + lit(vec2(0.0))) / 9.0;
#else
    float share = corners / 4.0;
#endif
    return mix(1.0, share, sunColor.a);
}
#else
float sunShare() { return 1.0; }
#endif

#ifdef PER_PIXEL
Lighting lightOn(Surface s) {
    Lighting light = lightAt(position, s.Normal, openAndGlow.x);
    float shine = pow(max(dot(s.Normal, normalize(s.View + sun.xyz)), 0.0), 40.0);
    light.rim += sunColor.rgb * s.Gloss * shine;
    light.around = mix(light.around, vec3(3.0), s.Glow);
    light.sun *= 1.0 - s.Glow;
    return light;
}
#else
Lighting lightOn(Surface s) { return Lighting(lightAround, lightRim, lightSun); }
#endif

void main() {
    Surface s;
    s.Color = color;
    s.Uv = uv.xy;
    s.Uv2 = uv.zw;
#ifdef PER_PIXEL
    s.Normal = normalize(normal);
    s.View = normalize(eye.xyz - position);
    s.Gloss = 0.0;
    s.Glow = openAndGlow.y;
#endif
    Shade(s);
    vec3 seen = s.Color.rgb * s.Color.rgb;  // from the screen's colour to what the surface throws back
#ifdef LIT
    Lighting light = lightOn(s);
    seen = seen * (light.around + sunColor.rgb * light.sun * sunShare()) + light.rim;
#endif
    float distance = 1.0 / gl_FragCoord.w;
    seen = mix(seen, fogColor.rgb, fog.z * clamp((distance - fog.x) * fog.y, 0.0, 1.0));
    result = vec4(develop(seen), s.Color.a);
}
