// Glyphs from the atlas, which holds how much of each pixel they cover, in the colours of their vertices.
// OUTLINE puts a dark rim of one pixel around them, for names over the picture of a camera; with DAYLIGHT it grows with the daylight, and dark letters need
// none. WORLD_MASK weakens them by a picture that lies somewhere in the world. SCROLL moves a line to the left behind a window with faded edges; the left one
// fades only as far as the line has gone, so that at rest its first letters are sharp.
//
// texture _MainTex clear
// color _Color 1 1 1 1
// float _Alpha 1 if ALPHA
// global float _Daylight 0
// texture _OstrelMask white if WORLD_MASK
// vector _OstrelMask_Rect -1 -1 1 1 if WORLD_MASK
// vector _OstrelMask_UVRect 0 0 1 1 if WORLD_MASK
// color _OstrelMask_ChannelWeights 0 0 0 1 if WORLD_MASK
// matrix _OstrelMask_WorldToMask if WORLD_MASK
// float _Shift 0 if SCROLL
// float _NeedFade 0 if SCROLL
// float _LeftFadeBorder 0 if SCROLL
// float _RightFadeBorder 0 if SCROLL
// float _Width 0 if SCROLL (between the faded edges)
// vector _Window 0 1 0 0 if SCROLL (its left edge in the world, the size of a pixel there, and the way of a whole round)
// include dark-rim
// keywords ALPHA DAYLIGHT OUTLINE SCROLL WORLD_MASK
// usual _MainTex R8
// queue 3000, blend over, depth none, batch on

VARYING vec2 vUv;
VARYING vec4 vColor;
#ifdef WORLD_MASK
VARYING vec2 vMask;
#endif
#ifdef SCROLL
VARYING float vAlong;
#endif

#ifdef VERTEX
void main()
{
    gl_Position = uMvp * vec4(aPosition, 1.0);
#ifdef SCROLL
    vec4 moved = uModel * vec4(aPosition, 1.0);
    moved.x -= _Shift * _Window.y;
    vAlong = (moved.x - _Window.x) / _Window.y;
    gl_Position = uProjection * (uView * moved);
#endif
    vUv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    vColor = aColor;
#ifdef WORLD_MASK
    // Rectangles are given by their edges: left, bottom, right, top.
    vec2 place = (_OstrelMask_WorldToMask * (uModel * vec4(aPosition, 1.0))).xy;
    vMask = (place - _OstrelMask_Rect.xy) / (_OstrelMask_Rect.zw - _OstrelMask_Rect.xy);
#endif
}
#endif

#ifdef FRAGMENT
void main()
{
    float coverage = texture(_MainTex, vUv).r;
    vec4 color = vec4(vColor.rgb * coverage, coverage);
#if defined(OUTLINE) || defined(DAYLIGHT)
#ifdef DAYLIGHT
    float dark = 0.9 * _Daylight * max(vColor.r, max(vColor.g, vColor.b));
#else
    float dark = 1.0;
#endif
    if (dark > 0.0)
        color.a += (1.0 - coverage) * darkRim(_MainTex, vUv) * dark;
#endif
    color *= vColor.a;
#ifdef SCROLL
    float leftFade = max(min(_LeftFadeBorder, min(_Shift, _Window.z - _Shift)), 0.5);
    float rightFade = max(_RightFadeBorder, 0.5);
    float toRight = _LeftFadeBorder + _Width + _RightFadeBorder - vAlong;
    color *= mix(1.0, clamp(vAlong / leftFade, 0.0, 1.0) * clamp(toRight / rightFade, 0.0, 1.0), _NeedFade);
#endif
#ifdef WORLD_MASK
    vec2 inside = step(vec2(0.0), vMask) * step(vMask, vec2(1.0));
    color *= inside.x * inside.y * dot(texture(_OstrelMask, mix(_OstrelMask_UVRect.xy, _OstrelMask_UVRect.zw, vMask)), _OstrelMask_ChannelWeights);
#endif
    oColor = color;
}
#endif
