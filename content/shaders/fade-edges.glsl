// The picture of a panel, which fades towards its edges.
//
// float _FadeTop 0 shares of the picture's size
// float _FadeBottom 0
// float _FadeLeft 0
// float _FadeRight 0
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
    vec4 widths = max(vec4(_FadeLeft, _FadeBottom, _FadeRight, _FadeTop), 1e-6);
    vec4 shares = clamp(vec4(uv, 1.0 - uv) / widths, 0.0, 1.0);
    oColor = texture(_MainTex, uv) * (shares.x * shares.y * shares.z * shares.w);
}
#endif
