// The ticks round the chosen object, and the ring of a shower's radiant. The mesh stands in the plane of the screen at its object's place.
//
// vector _Axis 0 1 0 0                   sine and cosine of the turn
// float _Offset 0                        pixels from the middle to the beginning of a tick
// float _Length 30                       pixels for one unit of the mesh
// float _Alpha 1
// vector _Name 0 0 -100 -100             the name of the object, which stays free: its middle and half its size, in pixels
// vector _NameUp 0 1 0 0
// queue 2700, blend over, depth none

VARYING float core;
VARYING vec2 fromName;

#ifdef VERTEX
void main()
{
    // Every vertex knows its tick's direction, and whether it belongs to the core or to the soft rim.
    core = aNormal.z;
    vec2 place = aPosition.xy * _Length + aNormal.xy * _Offset;
    vec2 turned = vec2(place.x * _Axis.y - place.y * _Axis.x, place.x * _Axis.x + place.y * _Axis.y);
    vec4 center = uMvp * vec4(0.0, 0.0, 0.0, 1.0);
    gl_Position = center;
    fromName = turned - _Name.xy;
    gl_Position.xy += turned * 2.0 / uTarget.xy * center.w;
}
#else
void main()
{
    vec2 outside = abs(vec2(dot(fromName, vec2(_NameUp.y, -_NameUp.x)), dot(fromName, _NameUp.xy))) - _Name.zw;
    float free = smoothstep(2.0, 8.0, length(max(outside, 0.0)));
    float alpha = _Color.a * _Alpha * smoothstep(0.0, 0.8, core) * free;
    oColor = vec4(_Color.rgb * alpha, alpha);
}
#endif
