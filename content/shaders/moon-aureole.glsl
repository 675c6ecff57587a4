// The glow close round the Moon. In its finer form a small bright aureole passes into the wide glow without a rim, and is weaker the thinner the Moon is.
//
// keywords HIGH_QUALITY_MOON_HALO
// global float _NightMode 0             1: red light alone
// float _Lit 1                          how much of the disc
// queue 1999, blend over, depth none

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    float r = min(2.0 * length(uv - 0.5), 1.0);
#ifdef HIGH_QUALITY_MOON_HALO
    const float Edge = 8.0;
    float glow = 0.6 * pow(1.0 - r, 3.0) + 1.6 * _Lit * (exp(-Edge * r) - exp(-Edge));
#else
    float glow = pow(1.0 - r, 2.2);
#endif
    vec3 light = 2.0 * glow * _Color.rgb;
    light = mix(light, vec3(dot(light, vec3(0.3, 0.59, 0.11)), 0.0, 0.0), _NightMode);
    oColor = vec4(light * _Color.a, 0.0);
}
#endif
