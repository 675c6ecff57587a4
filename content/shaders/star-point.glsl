// A body that is too small for its globe: the glare that a star of its magnitude has, and within it a disc that covers what is behind.
// Close by the disc comes out of the glare, and may open into a globe under it; by day a small disc is what is left of a planet.
//
// global float _NightMode 0             1: red light alone
// float _Scale 0.01        of the glare, as a share of the target's height
// float _Disc 0.002        of the disc, likewise
// vector _Lit 0 0 0 0      from the middle of the globe to that of its lit part, where the glare comes from, likewise
// float _Cover 0           how much the disc covers
// float _Light 1           of the glare
// float _Left 1            of what dazzles in it: its rim goes first
// float _Globe 0           1 where the globe has taken the place of the disc: the glare veils it, and the two aren't brighter than white
// float _Coma 0            1 for the head of a comet: brightest in its middle, and ever fainter outwards
// usual _MainTex Trilinear mips
// queue 2010, blend over, depth none

VARYING vec2 corner;

#ifdef VERTEX
void main()
{
    corner = aUv0 * 2.0 - 1.0;
    gl_Position = uMvp * vec4(0.0, 0.0, 0.0, 1.0);

    // A pixel more, for the rim of the disc.
    gl_Position.xy += corner * (max(_Scale + length(_Lit.xy), _Disc) + 2.0 / uTarget.y) * vec2(uTarget.y / uTarget.x, 1.0) * gl_Position.w;

    // Before the globe that it fades into.
    gl_Position.z = -gl_Position.w;
}
#else
void main()
{
    vec2 place = corner * (max(_Scale + length(_Lit.xy), _Disc) + 2.0 / uTarget.y);
    vec2 glare = (place - _Lit.xy) / _Scale;
    vec3 shine = vec3(0.0);

    // The picture is of a white star. Of a coloured one, too, what is brighter than the screen turns white.
    if (max(abs(glare.x), abs(glare.y)) < 1.0)
        shine = (1.0 - pow(1.0 - min(texture(_MainTex, glare * 0.5 + 0.5).rgb, 0.998), _Color.rgb * _Left)) * (_Light * _Color.a);
    if (_Coma > 0.0)
    {
        float r = min(length(glare), 1.0);
        shine = (1.0 - exp(-_Color.rgb * (_Light * (1.0 - r) * (3.0 * exp(-11.0 * r) + 0.7 * exp(-4.0 * r))))) * _Color.a;
    }
    float disc = clamp((_Disc - length(place)) * 0.5 * uTarget.y + 0.5, 0.0, 1.0) * _Cover * _Color.a;
    vec3 color = shine * (1.0 - disc) + _Color.rgb * disc;

    // The colours of the night are red themselves. As by day, the strongest channel has the light of a star.
    color = mix(color, vec3(max(color.r, max(color.g, color.b)), 0.0, 0.0), _NightMode);
    oColor = vec4(color, max(disc, _Globe * max(shine.r, max(shine.g, shine.b))));
}
#endif
