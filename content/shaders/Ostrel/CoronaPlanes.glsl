// The corona of a star on planes through its middle. Those that are seen from the side fade, and none lies before the disc.
//
// keywords FAKE_DISTANCE COLOR_POST_EFFECT_ON
// include red-light
// vector _WorldPosition 0 0 0             middle of the star
// float _FadePower 2                      how fast it fades outwards
// float _ClipPower 2                      how fast planes fade that turn away
// float _FakeDistance 1                   how many times larger it is drawn
// color _FadeColor 0 0 0 0
// queue 2001, blend over, depth test, cull off

VARYING vec3 fromMiddle;
VARYING vec3 toCamera;
VARYING vec3 normal;
VARYING vec2 uv;
VARYING float shown;

#ifdef VERTEX
void main()
{
    vec3 p = aPosition;
    float size = 1.0;
#ifdef FAKE_DISTANCE
    size = _FakeDistance;
#endif
    uv = aUv0;
    vec4 world = uModel * vec4(p * size, 1.0);
    float radius = length(uModel[0].xyz) * size;
    fromMiddle = (world.xyz - _WorldPosition.xyz) / radius;
    toCamera = (uCamera - world.xyz) / radius;
    normal = normalize(mat3(uModel) * aNormal);
    gl_Position = uMvp * vec4(p * size, 1.0);

    // All of it is as far as the star's middle: the disc hides what would be lost before it anyway, and saves the work.
    vec4 middle = uProjection * uView * vec4(_WorldPosition.xyz, 1.0);
    gl_Position.z = middle.z / middle.w * gl_Position.w;

    // A Sun that is a small disc dazzles too much.
    shown = smoothstep(40.0, 160.0, radius * uProjection[1][1] * uTarget.y * 0.5 / length(uCamera - _WorldPosition.xyz));
}
#else
void main()
{
    vec3 eye = normalize(toCamera);
    float r = length(cross(fromMiddle, eye));
    float facing = pow(abs(dot(normalize(normal), eye)), _ClipPower);
    float fade = pow(clamp((2.0 - r) / 1.0, 0.0, 1.0), _FadePower);
    vec3 color = texture(_MainTex, uv).rgb * _Color.a * facing * fade * smoothstep(0.985, 1.0, r) * shown * 0.55;
#ifdef COLOR_POST_EFFECT_ON
    color *= 1.0 - _FadeColor.a;
#endif
    color = inRedLight(color);
    oColor = vec4(color, 0.0);
}
#endif
