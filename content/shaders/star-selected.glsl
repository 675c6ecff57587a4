// The chosen star on top of itself. All four corners stand at the star; the second texture place says which corner each one is.
//
// float _Alpha 1
// float _Scale 5                        radius in pixels
// float _AnimationTime 10               seconds since it was chosen
// usual _MainTex Trilinear mips
// queue 1100

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    // It swells beyond its size and comes back, then breathes.
    float swell = 1.0 + 0.8 * exp(-4.0 * _AnimationTime) * sin(9.0 * min(_AnimationTime, 3.0)) + 0.04 * sin(3.1415927 * _AnimationTime);
    uv = aUv0;
    gl_Position = uMvp * vec4(aPosition, 1.0);
    gl_Position.xy += aUv1 * (2.0 * _Scale * swell * gl_Position.w) * uTarget.zw;
}
#else
void main()
{
    oColor = vec4(texture(_MainTex, uv).rgb * _Color.rgb * (_Color.a * _Alpha), 0.0);
}
#endif
