// From one picture to another: at 0 the first is seen, at 1 the second.
//
// texture _OtherTex black
// vector _Parameter 0 0 0 0
// usual _MainTex 3x3
// usual _OtherTex 3x3
// usual oColor Rgba8
// blend replace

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
    oColor = mix(texture(_MainTex, uv), texture(_OtherTex, uv), _Parameter.x);
}
#endif
