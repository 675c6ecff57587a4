// Gas above the limb of a star, on cards that stand upright and turn to whoever looks: arches (uv.x below 1) and hedges of flames (above).
//
// keywords COLOR_POST_EFFECT_ON
// include red-light
// float _DistanceFade 1                   how much of it a star of this size shows
// vector _SunPos 0 0 0                    middle of the star
// color _FadeColor 0 0 0 0
// usual _MainTex Trilinear Repeat mips
// queue 2002, blend over, depth test, cull off

VARYING vec2 uv;
VARYING vec2 times;
VARYING vec3 fromMiddle;
VARYING vec3 toCamera;
VARYING float atLimb;
VARYING float rise;

#ifdef VERTEX
void main()
{
    // Ten units of the mesh are a radius of the star.
    float unit = length(uModel[2].xyz);
    vec3 up = uModel[2].xyz / unit;
    vec3 eye = normalize(uCamera - _SunPos.xyz);
    vec3 side = normalize(cross(up, eye) + vec3(1e-6));
    vec3 offset = (up * aPosition.z + side * aPosition.x) * unit;
    uv = aUv0;
    times = aUv1;
    rise = aPosition.z;
    fromMiddle = offset / (10.0 * unit);
    toCamera = (uCamera - _SunPos.xyz - offset) / (10.0 * unit);
    atLimb = 1.0 - smoothstep(0.12, 0.3, abs(dot(up, eye)));
    gl_Position = uProjection * uView * vec4(_SunPos.xyz + offset, 1.0);
}
#else
float noise(vec2 at)
{
    return texture(_MainTex, at).g;
}

float arch(vec2 p, float time)
{
    // No two are alike: leaning, low or high, one foot brighter than the other, torn by the wind of the corona.
    float kind = fract(times.y * 7.31);
    p.x += (kind - 0.5) * 0.9 * p.y;
    p += (vec2(noise(p * 0.23 + time * 0.008), noise(p * 0.21 - time * 0.007)) - 0.5) * 0.75 * p.y;
    float r = length(p / vec2(0.75, 0.35 + 0.4 * fract(kind * 5.7)));
    float along = atan(p.y, p.x);
    float strands = 0.45 + 0.8 * noise(vec2(along * 0.35 + time * 0.03, r * 2.3));
    float thick = 0.16 + 0.16 * pow(abs(cos(along)), 1.5);
    float foot = mix(1.0, 0.25 + 0.75 * smoothstep(-0.9, 0.9, cos(along) * sign(kind - 0.5)), 0.9);
    float veil = exp(-pow((r - 0.75) * 2.6, 2.0)) * noise(vec2(p.x * 1.3, p.y * 0.5 - time * 0.03));
    return (exp(-pow((r - 1.0) / thick, 2.0)) * strands + 0.45 * veil) * foot;
}

float flames(vec2 p, float time)
{
    p.x += (noise(vec2(p.x * 0.4, p.y * 0.5 - time * 0.05)) - 0.5) * 0.5 * p.y;

    // Tongues of uneven height, lower towards both ends of the hedge.
    float hedge = noise(vec2(p.x * 0.45 + 0.3, time * 0.012)) * max(1.0 - p.x * p.x, 0.0);
    float tongues = smoothstep(0.25, 0.75, noise(vec2(p.x * 0.6 + times.y, time * 0.02)));
    float height = 0.08 + hedge * (0.35 + 1.1 * tongues);
    float streaks = 0.5 + 0.8 * noise(vec2(p.x * 0.8, p.y * 0.25 - time * 0.04));
    return streaks * (1.0 - smoothstep(0.0, height, p.y));
}

void main()
{
    vec3 eye = normalize(toCamera);
    float r = length(cross(fromMiddle, eye));
    float time = uClock.x + times.x;

    // The cards are flat, and what stands on them follows the limb. An arch has room to lean.
    bool isArch = uv.x < 1.0;
    vec2 p = vec2((fract(uv.x) * 2.0 - 1.0) * 1.4, uv.y + (10.0 * length(fromMiddle) - rise) / (isArch ? 1.5 : 0.75));
    float light = (isArch ? arch(p, time) * smoothstep(1.4, 1.1, abs(p.x)) : flames(p, time) * smoothstep(1.0, 0.7, abs(p.x))) * smoothstep(1.0, 0.8, p.y);

    // Each swells and fades in its own time.
    light *= 0.75 + 0.25 * sin(6.2831853 * time / times.y);
    light *= atLimb * smoothstep(0.992, 1.002, r);

    // Round a small disc they are only some pixels wide, and need more light to be seen.
    light *= sqrt(_DistanceFade) * mix(2.5, 1.0, _DistanceFade);

    // The brightest gas burns out towards a pale rose.
    vec3 color = 1.0 - exp(-(_Color.rgb * 7.0 + _Color.a * vec3(1.6, 0.25, 0.45)) * light);
#ifdef COLOR_POST_EFFECT_ON
    color *= 1.0 - _FadeColor.a;
#endif
    color = inRedLight(color);

    // It covers the corona behind it: beside that white light nobody would see it in an eclipse.
    oColor = vec4(color, clamp(light, 0.0, 0.75) * clamp(4.0 * _Color.a, 0.0, 1.0));
}
#endif
