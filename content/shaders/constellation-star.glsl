// The stars of a figure once more, so that they stand out; chosen ones grow when the light reaches them.
// The tangent carries a corner times the star's size, the time of the light, and the magnitude.
// BACKGROUND: small ones behind a figure that one flies round; uv0 carries the corner times the size.
//
// keywords BACKGROUND
// float _Scale 1                        pixels for a unit of size, if BACKGROUND
// float _BaseScale 5                    pixels for a star of usual size
// float _SelectedScale 20
// float _MinStar 1
// float _AnimationTime 0                seconds since the figure was chosen
// usual _MainTex Trilinear mips
// queue 1950

VARYING vec2 uv;
flat VARYING vec4 glow;

#ifdef VERTEX
void main()
{
#ifdef BACKGROUND
    uv = sign(aUv0);
    vec2 reach = aUv0 * _Scale;
#else
    float chosen = smoothstep(0.0, 0.3, _AnimationTime - aTangent.z);
    float radius = mix(_BaseScale, _SelectedScale, chosen);
    uv = aUv0;
    vec2 reach = aTangent.xy * radius;
#endif
    glow = vec4(_Color.rgb * _Color.a, 0.0);
    gl_Position = uMvp * vec4(aPosition, 1.0);
    gl_Position.xy += reach * (2.0 * gl_Position.w) * uTarget.zw;
}
#else
void main()
{
#ifdef BACKGROUND
    oColor = glow * pow(max(1.0 - dot(uv, uv), 0.0), 3.0);
#else
    oColor = glow * vec4(texture(_MainTex, uv).rgb, 0.0);
#endif
}
#endif
