// A picture, or a plain area, where a mask hides the sky.
//
// texture _MaskTex black

VARYING vec2 uv;
VARYING vec4 tint;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    tint = _Color * aColor;
    tint.rgb *= tint.a;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    oColor = texture(_MainTex, uv) * tint * texture(_MaskTex, uv).r;
}
#endif
