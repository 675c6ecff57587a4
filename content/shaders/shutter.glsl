// The picture inside a circle, or all but that: the sky as it was, while the view behind it changes.
//
// vector _GeometryParams 1 0 1 1 1 when the outside is clear, the circle's radius, width and height of the picture; pixels
// batch on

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
    // One pixel softens the edge.
    float inside = clamp(_GeometryParams.y - length((uv - 0.5) * _GeometryParams.zw) + 0.5, 0.0, 1.0);
    oColor = texture(_MainTex, uv) * tint * mix(1.0 - inside, inside, _GeometryParams.x);
}
#endif
