// Pass 0 keeps what is bright, pass 1 adds its blurred picture to the source.
//
// float _Intensity 1
// texture _GlowTex black
// blend replace, passes 2

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else

// Below this brightness the glow fades away: the night sky itself must stay dark.
const float knee = 0.35;

vec3 glow(vec2 at)
{
    vec3 c = texture(_MainTex, at).rgb;
    float brightest = max(c.r, max(c.g, c.b));
    return c * (brightest * brightest / (brightest * brightest + knee * knee));
}

void main()
{
#if PASS == 0
    // Each sample lies between four pixels of the source, so that none is missed.
    vec2 side = uTarget.zw * 0.25;
    oColor = vec4((glow(uv + side) + glow(uv - side) + glow(uv + vec2(side.x, -side.y)) + glow(uv - vec2(side.x, -side.y))) * 0.25, 0.0);
#else
    // Bright surfaces get less, or the Moon would lose its spots.
    vec4 c = texture(_MainTex, uv);
    oColor = vec4(c.rgb + texture(_GlowTex, uv).rgb * (1.5 * _Intensity) / (1.0 + c.rgb), c.a);
#endif
}
#endif
