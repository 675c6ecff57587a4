// A glow round what is lit of the Moon. It is born in the eye, so it lies over the dark part too, while the bright ground outshines it.
//
// keywords HIGH_QUALITY_MOON_HALO
// include red-light
// vector _Phase 1 0 -1 0.4              towards the Sun, where the terminator crosses the middle, and the radius of the disc as a share of the glow's
// float _Face 1                         0 for a disc so small that nothing is seen on it
// float _Wide 1.8                       how strong it is, and how fast it fades
// float _Fall 3
// float _Peak 4.8                       strength of the small bright aureole that passes into it without a rim
// queue 2002, blend over, depth none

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
    vec2 disc = at / _Phase.w + _Phase.xy * (0.5 + 0.5 * _Phase.z);
    float soft = fwidth(disc.x) + fwidth(disc.y);
    float along = dot(disc, _Phase.xy);
    float terminator = _Phase.z * sqrt(max(1.0 - dot(disc, disc) + along * along, 0.0));
    float limb = 1.0 - length(disc);
    float day = smoothstep(-soft, soft, along - terminator);

    // The ground outshines it, the more the fuller the Moon is. Its night stays a trace darker than the sky beside it: a crescent keeps its form, and no black ball stands in the glow.
    float ground = 0.9 * smoothstep(0.0, 2.0 * soft, limb) * day * _Face * (0.5 - 0.5 * _Phase.z), night = smoothstep(-soft, soft, limb) * (1.0 - day) * _Face;

    float r = clamp(length(at), ground * _Phase.w, 1.0);
    float glow = _Wide * pow(1.0 - r, _Fall);
#ifdef HIGH_QUALITY_MOON_HALO
    const float Edge = 8.0;
    glow += _Peak * (exp(-Edge * r) - exp(-Edge));
#endif
    vec3 light = glow * (1.0 - ground) * (1.0 - 0.04 * night) * _Color.rgb;
    light = inRedLight(light);
    oColor = vec4(light * _Color.a, 0.0);
}
#endif
