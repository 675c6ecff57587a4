// A piece of daylight on a graph: between its two edges the light changes evenly, from 0 by night to 1 by day.
//
// vector _EdgeValues 1 1 0 0             left, right
// queue 3000, blend over, depth none

VARYING vec2 uv;
VARYING vec4 tint;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    tint = _Color * aColor;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    float light = tint.a * mix(_EdgeValues.x, _EdgeValues.y, clamp(uv.x, 0.0, 1.0));
    oColor = vec4(tint.rgb * light, light);
}
#endif
