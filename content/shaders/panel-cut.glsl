// A panel's picture without the part that lies under the bar of a minimized panel.
// _Offsets: what is left out at the left, the top and the right, as shares of the texture.
//
// vector _Offsets 0 0 0 0

VARYING vec2 uv;
VARYING vec4 tint;

#ifdef VERTEX
void main()
{
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = _Color * aColor;
    tint.rgb *= tint.a;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    bool isShown = uv.x >= _Offsets.x && uv.x <= 1.0 - _Offsets.z && uv.y <= 1.0 - _Offsets.y;
    oColor = isShown ? texture(_MainTex, uv) * tint : vec4(0.0);
}
#endif
