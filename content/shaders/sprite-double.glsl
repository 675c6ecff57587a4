// Two or three parts of one picture on each other. DRUM: a moving strip over the still body at uv1. TABS: what the parts at uv1 and uv2 cover both.
//
// keywords TABS DRUM
// usual _MainTex 3x3
// batch on

VARYING vec2 uv;
VARYING vec2 second;
VARYING vec2 third;
VARYING vec4 tint;

#ifdef VERTEX
void main()
{
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    second = aUv1;
    third = aUv2;
    tint = _Color * aColor;
    tint.rgb *= tint.a;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    vec4 c = texture(_MainTex, uv);
#ifdef DRUM
    vec4 body = texture(_MainTex, second);
    // The strip turns away with the body, and so fades as that does.
    c *= smoothstep(0.0, 0.16, body.a);
    c += body * (1.0 - c.a);
#endif
#ifdef TABS
    c *= texture(_MainTex, second).a * texture(_MainTex, third).a;
#endif
    oColor = c * tint;
}
#endif
