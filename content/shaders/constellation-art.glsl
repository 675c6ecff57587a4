// The picture of a constellation: the lines of its drawing, and below them a soft body from the mask.
//
// texture _Mask black
// float _AdditionalMode 0               1 while its neighbours are seen too: then it gives way in parts, of which uv1 has the rest
// float _BrightnessMultiplier 1
// float _Level 0                        which of the drawing's smaller levels is read; to ask for each pixel takes a software renderer longer
// float _Day 0                          1 by day: then only thin lines are left, a little lighter than the sky
// keywords DAY                          while it is 1 or nearly so
// usual _MainTex R8 Trilinear mips
// usual _Mask R8 Nearest
// queue 1950

VARYING vec2 uv;
VARYING float strength;
flat VARYING vec3 night;
flat VARYING vec4 day;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    night = _Color.rgb * (1.0 - _Day);
    day = vec4(_Color.rgb * 0.12 + 0.28, 0.4);
#ifndef DAY
    day *= _Day;
#endif
    strength = mix(1.0, aUv1.x, _AdditionalMode) * _Color.a * _BrightnessMultiplier;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    float drawing = textureLod(_MainTex, uv, _Level).r;
    vec4 byDay = day * min(drawing * strength, 1.0);
#ifdef DAY
    oColor = byDay;
#else
    float body = textureLod(_Mask, uv, 0.0).r;
    float light = min((drawing + 0.5 * body * (1.0 - drawing)) * strength, 1.0);

    // It glows: the stars behind it stay as they are.
    oColor = vec4(night * light, 0.0) + byDay;
#endif
}
#endif
