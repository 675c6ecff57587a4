// A small ring with a point in its middle, as large wherever it stands.
//
// float _Alpha 1
// float _Width 14                        pixels across
// queue 2700, blend over, depth none

VARYING vec2 vPlace;

#ifdef VERTEX
void main()
{
    float reach = _Width / 2.0 + 1.0;
    vPlace = aUv0 * reach;
    gl_Position = uMvp * vec4(aPosition, 1.0);
    gl_Position.xy += vPlace * 2.0 * uTarget.zw * gl_Position.w;
}
#endif

#ifdef FRAGMENT
void main()
{
    float radius = length(vPlace);
    float ring = clamp(1.25 - abs(radius - _Width / 2.0 + 0.75), 0.0, 1.0);
    float alpha = max(ring, clamp(_Width / 9.0 + 0.5 - radius, 0.0, 1.0)) * _Color.a * _Alpha;
    oColor = vec4(_Color.rgb * alpha, alpha);
}
#endif
