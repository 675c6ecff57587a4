// The glow of a planet's air around its limb, on a quad of two radii that faces the camera. Brightest towards the Sun; on the night side a trace of it reaches
// a little beyond the horns.
//
// keywords FAKE_DISTANCE COLOR_POST_EFFECT_ON
// include red-light
// vector _WorldPosition 0 0 0             middle of the planet
// vector _LightDir 0 0 -1                 towards the Sun, in the world
// float _FakeDistance 1                   how many times larger it is drawn
// color _FadeColor 0 0 0 0
// queue 1999, blend over, depth none, cull off

VARYING vec2 corner;
VARYING vec3 outward;

#ifdef VERTEX
void main()
{
    corner = aUv0 * 4.0 - 2.0;
    vec3 p = aPosition;
#ifdef FAKE_DISTANCE
    p *= _FakeDistance;
#endif
    outward = (uModel * vec4(p, 1.0)).xyz - _WorldPosition.xyz;
    gl_Position = uMvp * vec4(p, 1.0);
}
#else
void main()
{
    float height = length(corner) - 1.0;
    vec3 sun = normalize(_LightDir.xyz);
    float side = dot(normalize(outward), sun);
    float light = max(smoothstep(0.0, 0.3, side), 0.1 * smoothstep(-0.25, 0.0, side));

    // Thin air close to the ground, and a faint veil above it.
    float air = 0.8 * exp(-max(height, 0.0) * 45.0) + 0.2 * exp(-max(height, 0.0) * 12.0);
    vec3 color = texture(_MainTex, vec2(0.5)).rgb * _Color.rgb * air * light * smoothstep(1.0, 0.6, height);
#ifdef COLOR_POST_EFFECT_ON
    color = mix(color, vec3(0.0), _FadeColor.a);
#endif
    color = inRedLight(color);
    oColor = vec4(color, 0.0);
}
#endif
