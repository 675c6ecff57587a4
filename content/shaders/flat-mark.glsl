// A small ring with a point in its middle, as large wherever it stands. PLANE: a disc of radius 1 that lies flat instead.
//
// keywords PLANE
// float _Alpha 1
// float _Width 14                        pixels across
// queue 2700, blend over, depth none

VARYING vec2 vPlace;

#ifdef VERTEX
void main()
{
#ifdef PLANE
    vPlace = aUv0;
    gl_Position = uMvp * vec4(aPosition + vec3(aUv0.x, 0.0, aUv0.y), 1.0);
#else
    float reach = _Width / 2.0 + 1.0;
    vPlace = aUv0 * reach;
    gl_Position = uMvp * vec4(aPosition, 1.0);
    gl_Position.xy += vPlace * 2.0 * uTarget.zw * gl_Position.w;
#endif
}
#endif

#ifdef FRAGMENT
void main()
{
    float radius = length(vPlace);
#ifdef PLANE
    float alpha = radius < 1.0 ? 0.3 * _Color.a * _Alpha : 0.0;
#else
    float halfLine = 0.75 * _Width / 14.0;
    float ring = clamp(halfLine + 0.5 - abs(radius - _Width / 2.0 + halfLine), 0.0, 1.0);
    float alpha = max(ring, clamp(_Width / 9.0 + 0.5 - radius, 0.0, 1.0)) * _Color.a * _Alpha;
#endif
    oColor = vec4(_Color.rgb * alpha, alpha);
}
#endif
