// Border lines: pieces of even width between two directions. The position is a piece's start, the normal its end, uv0 the corner.
//
// float _Width 2                        pixels
// float _Alpha 1
// global float _Rim 0                   pixels of a dark rim, over the picture of a camera
// queue 1950

VARYING float side;
flat VARYING vec2 edge;

#ifdef VERTEX
void main()
{
    vec4 from = uMvp * vec4(aPosition, 1.0);
    vec4 to = uMvp * vec4(aNormal, 1.0);
    vec2 along = (to.xy / to.w - from.xy / from.w) * uTarget.xy;
    along = length(along) > 0.0 ? normalize(along) : vec2(1.0, 0.0);

    // A pixel more on each side, for the soft edge.
    float reach = 0.5 * _Width + 1.0 + _Rim;
    side = aUv0.y * reach;
    edge = vec2(reach, 0.5 * _Width);
    gl_Position = aUv0.x < 0.0 ? from : to;
    gl_Position.xy += vec2(-along.y, along.x) * (2.0 * side * gl_Position.w) * uTarget.zw;
    if (min(from.w, to.w) <= 0.0)
        gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
}
#else
void main()
{
    float cover = clamp(edge.y + 0.5 - abs(side), 0.0, 1.0);
    float coverWithRim = clamp(edge.y + 0.5 + _Rim - abs(side), 0.0, 1.0);
    oColor = vec4(_Color.rgb * cover, coverWithRim) * (_Alpha * _Color.a);
}
#endif
