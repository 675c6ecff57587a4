// A short tick at a point of the horizon. Its size is the same everywhere, and it leans with the names.
//
// vector _Axis 0 1 0 0                   up, as directions go on the screen
// vector _Angle 0 1 0 0                  sine and cosine by which it leans
// float _Length 0                        this and all that follows: shares of the longer side
// float _Width 0
// float _Offset 0                        from the point down to the upper end
// queue 2700, blend over, depth none

#ifdef VERTEX
void main()
{
    vec4 center = uMvp * vec4(aPosition, 1.0);
    vec2 along = -_Axis.xy * (_Offset + _Length * (0.5 - aUv0.y / 2.0));
    vec2 across = vec2(_Angle.y, -_Angle.x) * (aUv0.x * _Width / 2.0);
    gl_Position = center;
    gl_Position.xy += (along + across) * max(uTarget.x, uTarget.y) * 2.0 * uTarget.zw * center.w;
}
#endif

#ifdef FRAGMENT
void main()
{
    oColor = vec4(_Color.rgb * _Color.a, _Color.a);
}
#endif
