/* { "Lit": true, "Queue": 2450, "Properties": { "_MainTex": "White", "_WaveOffset": [0, 0, 0, 0] } } */
// The ground of a map. The alpha of its picture is 1 on land and falls by 0.05 with each unit from the coast.
void Shade(inout Surface s) {
    vec2 place = s.Uv * _MainTex_ST.xy + _MainTex_ST.zw;
    vec4 painted = texture(_MainTex, place);
    float coast = 20.0 * (1.0 - painted.a);  // units from the coast
    float wave = sin(2.8 * coast + 3.0 * sin(37.0 * place.x) + 3.0 * sin(29.0 * place.y) + _WaveOffset.x);
    float rolling = smoothstep(0.75, 1.0, wave) * smoothstep(0.6, 1.4, coast) * (1.0 - smoothstep(1.5, 4.5, coast));
    float breaking = 1.0 - smoothstep(0.2, 0.5, abs(coast - 1.0));
    s.Color = vec4(mix(painted.rgb, vec3(0.75, 0.88, 0.88), 0.7 * min(rolling + breaking, 1.0)), 1.0);
}
