// Glyphs from the atlas, which holds how much of each pixel they cover, in the colours of their vertices.
// OUTLINE puts a dark rim of one pixel around them, for names over the picture of a camera; with DAYLIGHT it grows with the daylight, and dark letters need none. WORLD_MASK weakens them by a picture that lies somewhere in the world.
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
// keywords ALPHA DAYLIGHT OUTLINE WORLD_MASK
// queue 3000, blend over, depth none, batch on

VARYING vec2 vUv;
VARYING vec4 vColor;
#ifdef WORLD_MASK
VARYING vec2 vMask;
#endif

#ifdef VERTEX
void main()
{
    gl_Position = uMvp * vec4(aPosition, 1.0);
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
    {
        vec2 pixel = 1.0 / vec2(textureSize(_MainTex, 0));
        float rim = 0.0;
        for (int x = -1; x <= 1; x++)
            for (int y = -1; y <= 1; y++)
                rim = max(rim, textureLod(_MainTex, vUv + vec2(x, y) * pixel, 0.0).r * (x * y == 0 ? 0.8 : 0.4));
        color.a += (1.0 - coverage) * rim * dark;
    }
#endif
    color *= vColor.a;
#ifdef WORLD_MASK
    vec2 inside = step(vec2(0.0), vMask) * step(vMask, vec2(1.0));
    color *= inside.x * inside.y * dot(texture(_OstrelMask, mix(_OstrelMask_UVRect.xy, _OstrelMask_UVRect.zw, vMask)), _OstrelMask_ChannelWeights);
#endif
    oColor = color;
}
#endif
