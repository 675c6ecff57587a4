// A picture as it is, as it would look without holes, or as its negative.
//
// keywords OPAQUE INVERT
// usual _MainTex 3x3
// usual oColor Rgba8
// blend replace

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    vec4 c = texture(_MainTex, uv);
#ifdef INVERT
    c.rgb = c.a - c.rgb;
#endif
#ifdef OPAQUE
    c.a = 1.0;
#endif
    oColor = c;
}
#endif
