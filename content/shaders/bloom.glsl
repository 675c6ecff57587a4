// Pass 0 keeps what is bright, pass 1 adds its blurred picture to the source.
//
// include shine
// float _Intensity 1
// texture _GlowTex black
// usual _MainTex Half 3x3
// usual oColor Half
// blend replace, passes 2

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
vec3 glow(vec2 at)
{
    return shine(max(texture(_MainTex, at).rgb, 0.0));
}

void main()
{
    if (uPass == 0)
    {
        // Each sample lies between four pixels of the source, so that none is missed.
        vec2 side = uTarget.zw * 0.25;
        oColor = vec4((glow(uv + side) + glow(uv - side) + glow(uv + vec2(side.x, -side.y)) + glow(uv - vec2(side.x, -side.y))) * 0.25, 0.0);
        return;
    }

    // Light spreads from what is bright to what is less so: a globe that fills the picture keeps its own colours.
    vec4 c = texture(_MainTex, uv);
    vec3 own = max(c.rgb, 0.0);
    vec3 spread = max(texture(_GlowTex, uv).rgb - shine(own), 0.0);
    oColor = vec4(c.rgb + spread * (1.5 * _Intensity) / (1.0 + own), c.a);
}
#endif
