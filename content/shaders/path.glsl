// The path of an object through the sky: the points from the first visible to the last visible one, with a dot where the object is now. The line fades
// towards its ends, unless they meet in a closed orbit. Every point has a quad of its own, as in "line"; the tangent's w is the point's number. NIGHT: below
// the horizon it has other colours.
//
// HALVES, for graphs: the way that is still to come has the dot's colour, there is neither a dot nor a faded end, and at some way from the present all is cut
// off.
//
// keywords NIGHT HALVES
// int _From 0                            the point at or before the present
// int _FirstVisible 0
// int _LastVisible 0
// float _IsClosed 0
// vector _FromPoint 0 0 0 0              the present
// float _LineWidth 2                     pixels
// float _DotWidth 6
// float _Gap 0                           pixels from the present in which an object's own picture stands
// color _LineColor 1 1 1 1
// color _DotColor 1 1 1 1
// color _LineColorNight 1 1 1 1 if NIGHT
// color _DotColorNight 1 1 1 1 if NIGHT
// float _HalfWidth 0 if HALVES           pixels to both sides of the present
// vector _NavigatorUp 0 0 0 0 if NIGHT   in the scene
// vector _NavigatorPos 0 0 0 0 if NIGHT
// global float _Rim 0                    pixels of a dark rim, over the picture of a camera
// queue 2600, blend over, depth none

// Pixels along the piece of line and across it.
VARYING vec2 vPlace;
VARYING float vFade;
VARYING float vHeight;
VARYING float vSide;
VARYING vec2 vAway;                      // pixels from the present
flat VARYING float vCut;
flat VARYING float pieceLength;
flat VARYING vec3 dotAt;
flat VARYING vec4 ends;

#ifdef VERTEX
vec2 pixels(vec4 clip)
{
    return clip.xy / clip.w * uTarget.xy / 2.0;
}

// Of a line on the screen, at a place that it passes on this way.
vec2 direction(vec4 place, vec4 way)
{
    vec2 along = (way.xy * place.w - place.xy * way.w) * uTarget.xy;
    return dot(along, along) > 0.0 ? normalize(along) : vec2(0.0);
}

void main()
{
    gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
    float number = aTangent.w;
    if (number < float(_FirstVisible) || number > float(_LastVisible))
        return;

    vec4 here = uMvp * vec4(aPosition, 1.0);
    vec4 previous = uMvp * vec4(aNormal, 1.0);
    vec4 next = uMvp * vec4(aTangent.xyz, 1.0);
    vec4 before = (previous + here) / 2.0;
    vec4 after = (here + next) / 2.0;

    // What lies behind the viewer is cut off before the line gets its width.
    float least = 0.001 * max(before.w, after.w);
    if (least <= 0.0)
        return;
    if (before.w < least)
        before = mix(before, after, (least - before.w) / (after.w - before.w));
    if (after.w < least)
        after = mix(after, before, (least - after.w) / (before.w - after.w));

    vec2 start = pixels(before);
    vec2 along = pixels(after) - start;
    pieceLength = length(along);
    along = pieceLength > 0.0 ? along / pieceLength : vec2(1.0, 0.0);
    vec2 across = vec2(-along.y, along.x);

    // Where two pieces meet, both end on the same edge, which leans like the segment between their points and is reckoned from the same two places: so not
    // even a rounding leaves a hole between them. It is longer than the line is wide, since each piece measures its width at right angles to itself.
    float reach = _LineWidth / 2.0 + 0.5 + _Rim;
    vec4 end = aUv0.x < 0.0 ? before : after;
    vec2 lean = direction(end, aUv0.x < 0.0 ? here - previous : next - here);
    vec2 place = pixels(end) + vec2(-lean.y, lean.x) * aUv0.y * reach * 1.4;

    // The piece that holds the present makes room for the dot, and cuts its line off at these edges itself.
    dotAt = vec3(0.0, 0.0, -1.0);
    ends = vec4(0.0);
    vec4 present = uMvp * vec4(_FromPoint.xyz, 1.0);
    if (int(number) == _From && present.w > 0.0)
    {
        vec2 way = pixels(present) - start;
        float radius = _DotWidth / 2.0;
        dotAt = vec3(dot(way, along), dot(way, across), radius);
        vec2 low = min(vec2(-reach), dotAt.xy - radius - 0.5);
        vec2 high = max(vec2(pieceLength + reach, reach), dotAt.xy + radius + 0.5);
        vec2 corner = mix(low, high, aUv0 / 2.0 + 0.5);
        place = start + along * corner.x + across * corner.y;
        vec2 first = direction(before, here - previous);
        vec2 last = direction(after, next - here);
        ends = vec4(dot(first, along), dot(first, across), dot(last, along), dot(last, across));
    }
    vPlace = vec2(dot(place - start, along), dot(place - start, across));
    vAway = present.w > 0.0 ? place - pixels(present) : uTarget.xy;
#ifdef HALVES
    // Past up to here; the present lies on one of two pieces.
    vSide = (place - pixels(present)).x;
    vCut = number < float(_From) ? pieceLength + 1.0 : number > float(_From) + 1.0 ? -1.0 : dot(pixels(present) - start, along);
#endif

    // Flat pieces: depth plays no part in how the pixels of a piece are counted.
    gl_Position = vec4(place * 2.0 * uTarget.zw, end.z / end.w, 1.0);
    number += aUv0.x / 2.0;
    float toEnd = number < float(_From) ? (number - float(_FirstVisible)) / max(float(_From - _FirstVisible), 1.0)
                                        : (float(_LastVisible) - number) / max(float(_LastVisible - _From), 1.0);
    vFade = max(clamp(toEnd * 5.0, 0.0, 1.0), _IsClosed);
#ifdef HALVES
    vFade = 1.0;
#endif
    vHeight = 1.0;
#ifdef NIGHT
    vec3 middle = (aPosition + (aUv0.x < 0.0 ? aNormal : aTangent.xyz)) / 2.0;
    // As an angle: a piece's ends may be at very different distances.
    vHeight = dot(normalize((uModel * vec4(middle, 1.0)).xyz - _NavigatorPos.xyz), _NavigatorUp.xyz);
#endif
}
#endif

#ifdef FRAGMENT
void main()
{
    vec4 line = _LineColor;
    vec4 spot = _DotColor;
#ifdef NIGHT
    if (vHeight < 0.0)
    {
        line = _LineColorNight;
        spot = _DotColorNight;
    }
#endif
#ifdef HALVES
    line = vPlace.x < vCut ? _LineColor : _DotColor;
    line.a *= step(abs(vSide), _HalfWidth);
    spot = vec4(0.0);
#endif
    float isOn = step(0.0, dot(vPlace, ends.xy)) * step(dot(vPlace - vec2(pieceLength, 0.0), ends.zw), 0.0);
    float cover = clamp(_LineWidth / 2.0 + 0.5 - abs(vPlace.y), 0.0, 1.0);
    float coverWithRim = clamp(_LineWidth / 2.0 + 0.5 + _Rim - abs(vPlace.y), 0.0, 1.0);
    spot.a *= clamp(dotAt.z + 0.5 - length(vPlace - dotAt.xy), 0.0, 1.0) * clamp(dotAt.z + 1.0 - _Gap, 0.0, 1.0);
    line.a *= clamp(length(vAway) + 1.0 - _Gap, 0.0, 1.0);
    vec4 color = vec4(line.rgb * cover, coverWithRim) * (line.a * vFade * isOn);
    oColor = color * (1.0 - spot.a) + vec4(spot.rgb * spot.a, spot.a);
}
#endif
