// The glare of the Sun, steep near it and without an edge outside. It takes the place of the sky's own light, or is added to it.
//
// keywords ADD
// include red-light
// float _Brightness 1
// float _Gain 1                         beyond 1 its middle is burnt out
// queue 1998, blend over, depth none

VARYING vec2 corner;

#ifdef VERTEX
void main()
{
    // Farther out there is less than half a step of light, and half of all pixels.
#ifdef ADD
    const float SEEN = 1.0;
#else
    const float SEEN = 0.7;
#endif
    corner = (aUv0 * 2.0 - 1.0) * SEEN;
    gl_Position = uMvp * vec4(aPosition * SEEN, 1.0);
}
#else
void main()
{
    float r = min(length(corner), 1.0);
    float shine = min((0.8 * exp2(-34.6 * r) + 0.2 * exp2(-7.2 * r)) * (1.0 - r) * (1.0 - r) * _Gain, 1.0);
    vec3 light = _Color.rgb * _Brightness;
    light = inRedLight(light);

    // A trace of noise, as in the sky: the slow fall of its light would show as rings.
    float noise = (fract(52.982919 * fract(dot(gl_FragCoord.xy, vec2(0.00583715, 0.06711056)))) - 0.5) / 255.0;
    oColor = vec4(light * (shine * _Color.a) + noise * sign(shine), shine * _Color.a - noise * sign(shine));
#ifdef ADD
    oColor.a = 0.0;
#endif
}
#endif
