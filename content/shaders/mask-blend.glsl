// A picture of the sky where no mask hides it: 0 shows, 1 hides.
//
// keywords TWO
// texture _MaskTex black
// texture _MaskTex2 black
// blend over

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
    float shown = 1.0 - texture(_MaskTex, uv).r;
#ifdef TWO
    shown *= 1.0 - texture(_MaskTex2, uv).r;
#endif
    oColor = texture(_MainTex, uv) * shown;
}
#endif
