// An ellipse of even breadth round the place of its object, measured in pixels.
//
// include red-light
// vector _Scale 100 100 0 0              both diameters, pixels
// vector _Axis 1 0 0 0                   the direction across the longer one
// float _Width 2                         of the line, pixels
// float _Alpha 1
// queue 2600, blend over, depth none

VARYING vec2 place;

#ifdef VERTEX
void main()
{
    vec4 center = uMvp * vec4(0.0, 0.0, 0.0, 1.0);
    place = (aUv0 * 2.0 - 1.0) * (0.5 * max(_Scale.x, _Scale.y) + _Width + 1.0);
    gl_Position = center;
    gl_Position.xy += place * 2.0 * uTarget.zw * center.w;
}
#else
void main()
{
    vec2 across = normalize(_Axis.xy);
    vec2 p = vec2(dot(place, vec2(-across.y, across.x)), dot(place, across));
    vec2 r = max(0.5 * _Scale.xy, vec2(1.0));

    // The distance to the ellipse, by its slope there.
    float k = length(p / r);
    float away = abs(k * (k - 1.0) / max(length(p / (r * r)), 1e-6));
    float alpha = _Color.a * _Alpha * clamp(0.5 * _Width + 0.5 - away, 0.0, 1.0);
    vec3 light = _Color.rgb;
    light = inRedLight(light);
    oColor = vec4(light * alpha, alpha);
}
#endif
