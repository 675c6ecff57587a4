// The ground of a list, which hides its rows at the edge and lets them come out further in.
//
// vector _Hidden 0 1 0 0                 shares of the height: where nothing is seen of the rows, and where all is
// float _Strength 1
// usual _MainTex 3x3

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
    float seen = clamp((uv.y - _Hidden.x) / (_Hidden.y - _Hidden.x), 0.0, 1.0);
    oColor = texture(_MainTex, uv) * (1.0 - seen * seen * (3.0 - 2.0 * seen)) * _Strength;
}
#endif
