// The picture of a constellation: the lines of its drawing, and below them a soft body from the mask.
//
// texture _Mask black
// float _AdditionalMode 0               1 while its neighbours are seen too: then it gives way in parts, of which uv1 has the rest
// float _BrightnessMultiplier 1
// float _Day 0                          1 by day: then only thin lines are left, a little lighter than the sky
// keywords DAY                          while it is 1 or nearly so
// usual _MainTex R8 Trilinear mips
// usual _Mask R8 Nearest
// queue 1950

VARYING vec2 uv;
VARYING float realm;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    realm = mix(1.0, aUv1.x, _AdditionalMode);
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    float drawing = texture(_MainTex, uv).r;
    float line = min(drawing * realm * _Color.a * _BrightnessMultiplier, 1.0) * 0.4;
    vec4 byDay = vec4(_Color.rgb * 0.3 + 0.7, 1.0) * line;
#ifdef DAY
    oColor = byDay;
#else
    float body = texture(_Mask, uv).r;
    float light = (drawing + 0.5 * body * (1.0 - drawing)) * realm;
    light = min(light * _Color.a * _BrightnessMultiplier, 1.0) * (1.0 - _Day);

    // It glows: the stars behind it stay as they are.
    oColor = vec4(_Color.rgb * light, 0.0) + byDay * _Day;
#endif
}
#endif
