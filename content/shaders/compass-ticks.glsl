// The ticks of a compass rose, which lie on the horizon and point to its middle. The tangent holds the inner end of the longest ones and the class: 0 north,
// 1 the other three main directions, 2 those between them, 3 all else.
//
// color _Color0 1 1 1 1                  of north
// color _Color1 1 1 1 1                  of the other seven
// color _Color2 1 1 1 1
// float _Width1 3                        pixels, of the eight directions
// float _Width2 1
// float _Alpha 1
// queue 2700, blend over, depth none

VARYING float vAcross;
flat VARYING vec4 tickColor;
flat VARYING float tickWidth;

#ifdef VERTEX
void main()
{
    float kind = aTangent.w;
    tickColor = kind < 0.5 ? _Color0 : kind < 2.5 ? _Color1 : _Color2;
    tickWidth = kind < 2.5 ? _Width1 : _Width2;
    vec3 inner = mix(aTangent.xyz, aPosition, kind < 1.5 ? 0.0 : kind < 2.5 ? 0.3 : 0.6);
    vec4 start = uMvp * vec4(inner, 1.0);
    vec4 end = uMvp * vec4(aPosition, 1.0);
    if (min(start.w, end.w) <= 0.0)
    {
        gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
        return;
    }
    vec2 along = (end.xy / end.w - start.xy / start.w) * uTarget.xy;
    along = length(along) > 0.0 ? normalize(along) : vec2(0.0, 1.0);
    float reach = tickWidth / 2.0 + 0.5;
    gl_Position = aUv0.y < 0.0 ? start : end;
    gl_Position.xy += vec2(along.y, -along.x) * aUv0.x * reach * 2.0 * uTarget.zw * gl_Position.w;
    vAcross = aUv0.x * reach;
}
#endif

#ifdef FRAGMENT
void main()
{
    float alpha = tickColor.a * _Alpha * clamp(tickWidth / 2.0 + 0.5 - abs(vAcross), 0.0, 1.0);
    oColor = vec4(tickColor.rgb * alpha, alpha);
}
#endif
