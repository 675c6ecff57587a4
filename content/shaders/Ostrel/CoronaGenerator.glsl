// The light of a corona on a ring, whose picture runs round the star and outwards: rays that flicker.
//
// texture _MaskTex white                  by the distance from the star, upwards
// float _Phase 0                          of the rays, 0 to 1
// usual _MainTex Repeat Trilinear mips
// usual oColor Rgba8
// queue 2000, blend over, depth none, cull off

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    float wide = texture(_MainTex, vec2(uv.x, uv.y * 0.12 - _Phase)).g;
    float fine = texture(_MainTex, vec2(uv.x * 3.0, uv.y * 0.2 + 2.0 * _Phase)).g;
    float light = texture(_MaskTex, vec2(0.5, uv.y)).r * (0.15 + 1.1 * wide * wide + 0.5 * fine * wide);
    oColor = vec4(_Color.rgb * light, 0.0);
}
#endif
