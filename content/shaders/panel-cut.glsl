// A panel's picture without the part that lies under the bar of a minimized panel.
// _Offsets: what is left out at the left, the top and the right, as shares of the texture; and how far what stands beside its sides covers them, since
// there is a line between the halves of a panel.
// _Part: from where to where across the texture its part goes, so that nothing of the other shines in at the edge.
// _Solid: 1 lets nothing behind the panel shine through it, but where the picture is rather clear than not.
// FOCUS is for a picture that loses or finds its sharpness: by _Softness it passes into its blurred copy _SoftTex.
//
// keywords FOCUS
// texture _SoftTex black if FOCUS
// vector _Softness 0 0 0 0 if FOCUS
// vector _Offsets 0 0 0 0
// vector _Part 0 1 0 0
// vector _Solid 0 0 0 0
// usual _MainTex 3x3
// usual _SoftTex 3x3 if FOCUS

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
    float halfPixel = 0.5 / float(textureSize(_MainTex, 0).x);
    float side = halfPixel + _Offsets.w;
    vec2 at = vec2(clamp(uv.x, _Part.x + side, _Part.y - side), uv.y);
    vec4 c = texture(_MainTex, at);
#ifdef FOCUS
    c = mix(c, texture(_SoftTex, at), _Softness.x);
#endif
    if (c.a > 0.5)
        c /= mix(1.0, c.a, _Solid.x);
    oColor = isShown ? c * tint : vec4(0.0);
}
#endif
