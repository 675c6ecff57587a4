// The body of a nebula: its picture on many sheets, one behind the other, each of which shows what lies at its depth. uv0 is the place in the picture.
//
// float _Fade 1                          light of one sheet
// matrix _Rotation                       of the body
// queue 1200, blend over, depth none, cull off

VARYING vec3 place;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    place = aPosition;
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    gl_Position = uMvp * vec4((_Rotation * vec4(aPosition, 0.0)).xyz, 1.0);
}
#else
void main()
{
    // Bright gas reaches farther to the front and to the back.
    vec3 gas = texture(_MainTex, uv).rgb;
    float depth = max(gas.r, max(gas.g, gas.b));
    float inside = 1.0 - smoothstep(0.6 * depth, depth + 0.05, abs(place.z));
    oColor = vec4(gas * _Color.rgb * (_Fade * inside), 0.0);
}
#endif
