// A figure's lines as rows of dots. The tangent carries a corner, the dot's level and the time at which the light reaches it.
//
// float _Width 1.5                      pixels, at rest
// float _BaseWidth 1.5                  pixels, while the lines appear
// float _SelectedWidth 3                pixels, while the figure is chosen
// float _Level 1                        rows up to this level are drawn
// float _Alpha 1
// color _SelectedColor 1 1 1 1
// float _VisibilityTime 0               seconds since the figure appeared
// float _SelectionTime 0                seconds since it was chosen
// global float _Rim 0                   pixels of a dark rim, over the picture of a camera
// queue 1950

VARYING vec2 fromCenter;
flat VARYING float radius;
flat VARYING vec4 tint;

#ifdef VERTEX
void main()
{
    float shown = smoothstep(0.0, 0.3, _VisibilityTime - aTangent.w);
    float chosen = smoothstep(0.0, 0.2, _SelectionTime - aTangent.w);
    shown = max(shown, chosen) * clamp(_Level - aTangent.z + 1.0, 0.0, 1.0) * _Alpha;
    tint = mix(_Color, _SelectedColor, chosen);
    tint = vec4(tint.rgb, 1.0) * (tint.a * shown);
    radius = 0.5 * mix(max(_Width, _BaseWidth), _SelectedWidth, chosen);
    fromCenter = aTangent.xy * (radius + 0.75 + _Rim);
    gl_Position = uMvp * vec4(aPosition, 1.0);
    gl_Position.xy += fromCenter * (2.0 * gl_Position.w) * uTarget.zw;
    if (shown <= 0.0)
        gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
}
#else
void main()
{
    float cover = clamp(radius + 0.5 - length(fromCenter), 0.0, 1.0);
    float coverWithRim = clamp(radius + 0.5 + _Rim - length(fromCenter), 0.0, 1.0);
    oColor = vec4(tint.rgb * cover, tint.a * coverWithRim);
}
#endif
