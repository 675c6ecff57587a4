// Pictures: sprites, nine-slices, map tiles, the live picture. OPAQUE ignores their holes, ADD lets them glow.
// LIGHT is for pictures that shine on black: their brightest channel thins them, as it does in the sky.
// WORLD_MASK hides what lies outside a mask that stands in the world.
//
// keywords OPAQUE ADD LIGHT WORLD_MASK
// texture _OstrelMask white if WORLD_MASK
// vector _OstrelMask_Rect -1 -1 1 1 if WORLD_MASK
// vector _OstrelMask_UVRect 0 0 1 1 if WORLD_MASK
// vector _OstrelMask_ChannelWeights 0 0 0 1 if WORLD_MASK
// matrix _OstrelMask_WorldToMask if WORLD_MASK
// usual _MainTex White8 2x3
// usual _MainTex 3x3 if OPAQUE
// usual _MainTex mips if LIGHT
// usual _MainTex Repeat 3x2 if WORLD_MASK
// batch on

VARYING vec2 uv;
VARYING vec4 tint;
#ifdef WORLD_MASK
VARYING vec2 place;
#endif

#ifdef VERTEX
void main()
{
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = _Color * aColor;
#ifndef OPAQUE
    tint.rgb *= tint.a;
#endif
#ifdef WORLD_MASK
    // Rectangles are given by their edges: left, bottom, right, top.
    vec4 p = _OstrelMask_WorldToMask * (uModel * vec4(aPosition, 1.0));
    place = (p.xy - _OstrelMask_Rect.xy) / (_OstrelMask_Rect.zw - _OstrelMask_Rect.xy);
#endif
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    vec4 c = texture(_MainTex, uv);
#ifdef LIGHT
    c = vec4(c.rgb * max(c.r, max(c.g, c.b)), 0.0);
#endif
    c *= tint;
#ifdef OPAQUE
    c.a = 1.0;
#endif
#ifdef WORLD_MASK
    vec2 inside = step(vec2(0.0), place) * step(place, vec2(1.0));
    vec4 mask = texture(_OstrelMask, mix(_OstrelMask_UVRect.xy, _OstrelMask_UVRect.zw, place));
    c *= inside.x * inside.y * dot(mask, _OstrelMask_ChannelWeights);
#endif
#ifdef ADD
    c.a = 0.0;
#endif
    oColor = c;
}
#endif
