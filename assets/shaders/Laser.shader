/* { "Queue": 3000, "Blend": "Alpha", "DepthWrite": false, "Properties": { "_MainTex": "White", "_NoiseTex": "White" } } */
void Shade(inout Surface s) {
    vec4 light = texture(_MainTex, s.Uv * _MainTex_ST.xy + _MainTex_ST.zw);
    s.Color *= light * texture(_NoiseTex, s.Uv * _NoiseTex_ST.xy + _NoiseTex_ST.zw);
}
