// Lines of even width through any points, under any camera. Every point has a quad, which reaches from half way to the point before it to half way to the
// next one: so no triangle joins two points, and neighbours that are stored nearer than they stand leave gaps.
// Meridians of a grid stop short of the pole. Their mesh is a unit circle that touches its own origin, so that it is exact where one looks.
// With NAMES the line is interrupted where a name of the sky stands on it.
//
// keywords NAMES
// float _LineWidth 2                     pixels
// color _LineColor 1 1 1 1
// float _Alpha 1
// vector _LocalForward 0 0 0 0           in the plane of a meridian, at right angles to the pole
// float _PolarHole 0                     sine of the distance from the pole at which a meridian ends
// vector _Name0 0 0 -9999 -9999 if NAMES the middle of a name, from that of the picture, and half its size, in pixels
// vector _Name1 0 0 -9999 -9999 if NAMES
// vector _Name2 0 0 -9999 -9999 if NAMES
// vector _Name3 0 0 -9999 -9999 if NAMES
// vector _Name4 0 0 -9999 -9999 if NAMES
// vector _Name5 0 0 -9999 -9999 if NAMES
// vector _Name6 0 0 -9999 -9999 if NAMES
// vector _Name7 0 0 -9999 -9999 if NAMES
// vector _NameUp 0 1 0 0 if NAMES        along the height of the letters
// global float _Rim 0                    pixels of a dark rim, over the picture of a camera
// queue 2600, blend over, depth none

VARYING vec4 vColor;
VARYING float vAcross;
VARYING float vFromPole;

#ifdef VERTEX
void main()
{
    vec4 here = uMvp * vec4(aPosition, 1.0);
    vec4 previous = uMvp * vec4(aNormal, 1.0);
    vec4 next = uMvp * vec4(aTangent.xyz, 1.0);
    vec4 before = (previous + here) / 2.0;
    vec4 after = (here + next) / 2.0;
    vec4 end = aUv0.x < 0.0 ? before : after;
    vec4 other = aUv0.x < 0.0 ? after : before;

    // The first and the last point have one neighbour only; elsewhere both quads that meet lean like the segment between their points.
    // They reckon it from the same two places, so that not even a rounding leaves a hole between them.
    vec4 way = aUv0.x < 0.0 ? here - previous : next - here;
    if (aTangent.w != 0.0)
        way = next - previous;

    // What lies behind the viewer is cut off before the line gets its width, or it would streak across the whole picture.
    float least = 0.001 * max(end.w, other.w);
    if (least <= 0.0)
    {
        gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
        return;
    }
    if (end.w < least)
        end = mix(end, other, (least - end.w) / (other.w - end.w));

    // Half a pixel more on each side makes room for the soft edge.
    float reach = _LineWidth / 2.0 + 0.5 + _Rim;
    vec2 along = (way.xy * end.w - end.xy * way.w) * uTarget.xy;
    vec2 across = dot(along, along) > 0.0 ? normalize(vec2(-along.y, along.x)) : vec2(0.0);
    gl_Position = end;
    gl_Position.xy += across * aUv0.y * reach * 2.0 * uTarget.zw * end.w;
    vAcross = aUv0.y * reach;
    vColor = aColor * _LineColor;
    vec3 place = (aPosition + (aUv0.x < 0.0 ? aNormal : aTangent.xyz)) / 2.0;
    vFromPole = dot(place + vec3(0.0, 0.0, 1.0), _LocalForward.xyz) - _PolarHole;
}
#endif

#ifdef FRAGMENT
#ifdef NAMES
float besideName(vec4 name)
{
    vec2 way = gl_FragCoord.xy - uTarget.xy / 2.0 - name.xy;
    vec2 outside = abs(vec2(dot(way, vec2(_NameUp.y, -_NameUp.x)), dot(way, _NameUp.xy))) - name.zw;
    return smoothstep(1.0, 5.0, length(max(outside, 0.0)));
}
#endif

void main()
{
    if (vFromPole < 0.0)
        discard;
    float cover = clamp(_LineWidth / 2.0 + 0.5 - abs(vAcross), 0.0, 1.0);
    float coverWithRim = clamp(_LineWidth / 2.0 + 0.5 + _Rim - abs(vAcross), 0.0, 1.0);
    float alpha = vColor.a * _Alpha;
#ifdef NAMES
    alpha *= besideName(_Name0) * besideName(_Name1) * besideName(_Name2) * besideName(_Name3)
        * besideName(_Name4) * besideName(_Name5) * besideName(_Name6) * besideName(_Name7);
#endif
    oColor = vec4(vColor.rgb * cover, coverWithRim) * alpha;
}
#endif
