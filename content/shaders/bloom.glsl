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

// Darker than this nothing glows: the night sky itself must stay dark.
const float threshold = 0.25;

void main()
{
    vec4 c = texture(_MainTex, uv);
#if PASS == 0
    // Four samples between the pixels catch a star that the smaller picture would miss.
    vec2 side = uTarget.zw * 0.25;
    c = texture(_MainTex, uv + side) + texture(_MainTex, uv - side)
        + texture(_MainTex, uv + vec2(side.x, -side.y)) + texture(_MainTex, uv - vec2(side.x, -side.y));
    oColor = vec4(max(c.rgb * 0.25 - threshold, 0.0), 0.0);
#else
    oColor = vec4(c.rgb + texture(_GlowTex, uv).rgb * _Intensity, c.a);
#endif
}
#endif
