struct Lighting {
    vec3 around;  // from everything but the sun
    vec3 rim;     // the bright edge against the sky
    float sun;    // how much of the sun falls here, before shadows
};

#ifdef LAMPS
vec3 lampLight(Lamp lamp, vec3 position, vec3 normal) {
    vec3 way = lamp.place.xyz - position;
    float near = max(0.0, 1.0 - dot(way, way) * lamp.place.w * lamp.place.w);
    return lamp.color.rgb * near * near * (0.5 + 0.5 * dot(normal, normalize(way)));
}
#endif

/// openness: 1 in the open, 0 in the deepest corner.
Lighting lightAt(vec3 position, vec3 normal, float openness) {
    Lighting light;
    float open = mix(0.22, 1.0, openness);
    float facing = dot(normal, sun.xyz);
    light.around = mix(groundLight.rgb, skyLight.rgb, 0.5 + 0.5 * normal.y) * open * open;
#ifdef SIMPLE
    light.rim = vec3(0.0);
    light.sun = max(facing, 0.0);
#else
#ifdef LAMPS
    light.around += open * (lampLight(lamps[0], position, normal) + lampLight(lamps[1], position, normal) +
                            lampLight(lamps[2], position, normal) + lampLight(lamps[3], position, normal));
#endif
    float edge = pow(1.0 - max(dot(normal, normalize(eye.xyz - position)), 0.0), 4.0);
#ifdef SKINNED
    float rim = 0.42 * skyLight.a;  // sets figures off from what is behind them
#else
    const float rim = 0.13;  // with more, walls and ground seen at a flat angle would look misty
#endif
    light.rim = skyLight.rgb * edge * open * rim;
    float wrapped = 0.5 + 0.5 * facing;  // a little sun comes around the edges
    light.sun = mix(max(facing, 0.0), wrapped * wrapped, 0.35) * mix(0.45, 1.0, open);
#endif
    return light;
}
