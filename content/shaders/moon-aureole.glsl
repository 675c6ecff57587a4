// A glow round what is lit of the Moon. It lies behind the disc, so that the night of a crescent stays dark.
//
// keywords HIGH_QUALITY_MOON_HALO
// include red-light
// vector _Phase 1 0 1 0.4               towards the Sun, the lit share of the disc, and its radius as a share of the glow's
// float _Wide 1.8                       how strong it is, and how fast it fades
// float _Fall 3
// float _Peak 4.8                       strength of the small bright aureole that passes into it without a rim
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
    vec2 at = 2.0 * uv - 1.0;

    // In radii of the disc, from its middle. The glow has its own in the middle of the light.
    vec2 disc = at / _Phase.w + _Phase.xy * (1.0 - _Phase.z);

    float r = min(length(at), 1.0);
    float glow = _Wide * pow(1.0 - r, _Fall);
#ifdef HIGH_QUALITY_MOON_HALO
    const float Edge = 8.0;
    glow += _Peak * (exp(-Edge * r) - exp(-Edge));
#endif

    // Beside the night of a crescent there is little of it, or a black ball stood in the glow.
    float towards = dot(disc, _Phase.xy) / max(length(disc), 1.0);
    glow *= mix(smoothstep(-1.0, 1.0, towards), 1.0, _Phase.z * _Phase.z);
    vec3 light = inRedLight(glow * _Color.rgb);
    oColor = vec4(light * _Color.a, 0.0);
}
#endif
