// The bar over a minimized panel: grows upwards and has round upper corners.
// _GeometryParams: nothing, the height that is shown, width and full height, all in pixels.
//
// vector _GeometryParams 0 0 1 1

VARYING vec2 uv;
VARYING vec4 tint;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    tint = _Color * aColor;
    tint.rgb *= tint.a;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
// The corners' share of the full height.
const float corner = 16.0 / 30.0;

void main()
{
    vec2 size = _GeometryParams.zw;
    float shown = _GeometryParams.y;
    float radius = min(corner * size.y, shown);

    // From the middle of the nearer upper corner.
    vec2 p = vec2(min(uv.x, 1.0 - uv.x) * size.x, uv.y * size.y);
    vec2 away = vec2(radius - p.x, p.y - (shown - radius));
    float distance = away.x > 0.0 && away.y > 0.0 ? length(away) - radius : p.y - shown;
    oColor = tint * clamp(0.5 - distance, 0.0, 1.0);
}
#endif
