// The ticks round the chosen object, and the ring of a shower's radiant. The mesh stands in the plane of the screen at its object's place.
//
// vector _Axis 0 1 0 0                   sine and cosine of the turn
// float _Offset 0                        pixels from the middle to the beginning of a tick
// float _Length 30                       pixels for one unit of the mesh
// float _Alpha 1
// queue 2700, blend over, depth none

VARYING float core;

#ifdef VERTEX
void main()
{
    // Every vertex knows its tick's direction, and whether it belongs to the core or to the soft rim.
    core = aNormal.z;
    vec2 place = aPosition.xy * _Length + aNormal.xy * _Offset;
    vec2 turned = vec2(place.x * _Axis.y - place.y * _Axis.x, place.x * _Axis.x + place.y * _Axis.y);
    vec4 center = uMvp * vec4(0.0, 0.0, 0.0, 1.0);
    gl_Position = center;
    gl_Position.xy += turned * 2.0 / uTarget.xy * center.w;
}
#else
void main()
{
    float alpha = _Color.a * _Alpha * smoothstep(0.0, 0.8, core);
    oColor = vec4(_Color.rgb * alpha, alpha);
}
#endif
