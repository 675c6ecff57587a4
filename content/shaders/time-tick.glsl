// A narrow wedge that stands with its tip on a path. A unit of its mesh is 8 points.
//
// vector _Axis 0 1 0 0                   direction on the screen; the wedge is on the other side of its point
// float _Alpha 1
// global vector _DeviceScreenParams 0 0 0 1
// queue 2700, blend over, depth none

#ifdef VERTEX
void main()
{
    float unit = 8.0 * max(_DeviceScreenParams.w, 1.0);
    gl_Position = uMvp * vec4(0.0, 0.0, 0.0, 1.0);
    vec2 place = _Axis.xy * aPosition.y + vec2(_Axis.y, -_Axis.x) * aPosition.x;
    gl_Position.xy += place * unit * 2.0 * uTarget.zw * gl_Position.w;
}
#endif

#ifdef FRAGMENT
void main()
{
    float alpha = _Color.a * _Alpha;
    oColor = vec4(_Color.rgb * alpha, alpha);
}
#endif
