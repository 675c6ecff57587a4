// A short tick that stands on a path, 8 points long and a little wider at its far end.
//
// vector _Axis 0 1 0 0                   direction on the screen; the tick is on the other side of its point
// float _Alpha 1
// float _Offset 0                        pixels between the point and the tick
// global vector _DeviceScreenParams 0 0 0 1
// queue 2700, blend over, depth none

VARYING vec2 vPlace;

#ifdef VERTEX
void main()
{
    float unit = max(_DeviceScreenParams.w, 1.0);
    vPlace = vec2(aUv0.x * (unit + 1.0), (aUv0.y / 2.0 + 0.5) * 8.0 * unit);
    gl_Position = uMvp * vec4(aPosition, 1.0);
    vec2 place = vec2(_Axis.y, -_Axis.x) * vPlace.x - _Axis.xy * (vPlace.y + _Offset);
    gl_Position.xy += place * 2.0 * uTarget.zw * gl_Position.w;
}
#endif

#ifdef FRAGMENT
void main()
{
    float unit = max(_DeviceScreenParams.w, 1.0);
    float width = unit * mix(0.6, 1.0, vPlace.y / (8.0 * unit));
    float alpha = _Color.a * _Alpha * clamp(width + 0.5 - abs(vPlace.x), 0.0, 1.0);
    oColor = vec4(_Color.rgb * alpha, alpha);
}
#endif
