// The disc of a star: soft and darker towards the limb, with spots, and with seething grain where it fills the picture. A tiny star burns out to white.
//
// global float _ToneMapping 0           how far light beyond white is brought back afterwards
// keywords FAKE_DISTANCE
// include red-light round-disc tone-curve
// texture _DetailTex gray                 grain; repeats in both directions
// vector _DetailColor 14 4 0.8            light of the grain, beyond 1
// vector _Detail2Color 0.05 0.05 0        light between the grains
// vector _ActivityColor 7 2 0.4           light of active regions
// vector _AnimPhase 0 0.5 1               two moments of the grain, and the share of the second
// float _Density 10
// float _Power 3                          how fast the limb darkens
// float _FakeDistance 1                   how many times larger it is drawn
// usual _MainTex Bc1 Trilinear mips
// usual _DetailTex Trilinear Repeat mips
// queue 2000, blend over, depth write, cull back, tag RenderType Sun

VARYING vec3 normal;
VARYING vec3 toCamera;
VARYING vec2 uv;
VARYING float pixel;

#ifdef VERTEX
void main()
{
    vec3 p = aPosition;
#ifdef FAKE_DISTANCE
    p *= _FakeDistance;
#endif
    vec4 world = uModel * vec4(p, 1.0);
    float radius = length(uModel[0].xyz);
    normal = mat3(uModel) * aNormal / radius;
    toCamera = normalize(uCamera - world.xyz);
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    gl_Position = uMvp * vec4(p, 1.0);
    pixel = 2.0 * gl_Position.w / (uProjection[1][1] * uTarget.y * radius);
#ifdef FAKE_DISTANCE
    pixel /= _FakeDistance;
#endif
    standRound(mat3(uModel) * p, pixel);
}
#else
float grain(float phase, vec2 at)
{
    // Each cell swells and is torn apart, then a new one stands elsewhere.
    vec2 drift = vec2(phase * 0.013, phase * -0.009) + floor(phase * 2.0) * 0.37;
    return texture(_DetailTex, at + drift).r;
}

void main()
{
    vec3 n = normalize(normal);
    vec3 eye = normalize(toCamera);
    float facing = max(dot(n, eye), 0.0);

    // Towards the limb one looks less deep, where it is cooler.
    float limb = 1.0 - 0.72 * pow(1.0 - facing, _Power * 0.27);

    // Grain is much finer than a hundredth of the disc: only one that fills the picture has any.
    float close = clamp(0.004 / pixel - 1.0, 0.0, 1.0);
    float cells = 0.35;
    if (close > 0.0)
    {
        // Wide streams push it about, so that it forms no even pattern.
        float streams = texture(_DetailTex, uv * vec2(4.0, 2.0) + _AnimPhase.x * 0.002).g;
        vec2 at = uv * vec2(40.0, 20.0) + vec2(streams - 0.5, 0.5 - streams) * 0.3;
        cells = mix(cells, mix(grain(_AnimPhase.x, at), grain(_AnimPhase.y, at), _AnimPhase.z), close * facing);
    }
    float light = 1.0 + 0.1 * (cells - 0.35);

    // Spots stand on both sides of the equator: dark, with a lighter rim. Near the limb one sees the bright nets round them.
    float latitude = abs(uv.y - 0.5);
    if (latitude > 0.05 && latitude < 0.24)
    {
        // The same picture three times: once it says where they gather, so that no two groups are alike.
        float region = textureLod(_DetailTex, uv * vec2(1.7, 1.1) + vec2(0.31, 0.17), 0.0).g;
        float unrest = mix(textureLod(_DetailTex, uv * vec2(7.0, 3.5) + vec2(0.13, 0.41), 0.0).g, textureLod(_DetailTex, uv * vec2(11.3, 5.9), 0.0).g, 0.35);
        unrest += 0.8 * (min(region, 0.7) - 0.7) + 0.03 * (cells - 0.35);
        unrest *= smoothstep(0.05, 0.1, latitude) * smoothstep(0.24, 0.17, latitude);

        // Light that is brought back afterwards fills them a little.
        light *= 1.0 - (0.38 * smoothstep(0.55, 0.6, unrest) + 0.47 * smoothstep(0.645, 0.695, unrest)) * mix(0.6, 1.0, _ToneMapping);
        light += 0.25 * smoothstep(0.4, 0.56, unrest) * (1.0 - facing) * (1.0 - smoothstep(0.56, 0.6, unrest));
    }

    vec3 color = 1.0 - exp(-(_DetailColor.rgb * 0.47 + _Detail2Color.rgb) * limb * light * _Density * 0.1);
    color *= mix(0.7, 1.0, limb) * min(light, 1.0);

    // Where light beyond white is brought back afterwards, it spreads round the disc.
    float strength = _ToneMapping * _ToneMapping;
    strength *= strength;
    color *= mix(0.95, 1.35, strength);

    // From afar nobody sees more than that it dazzles.
    color = mix(color, 1.7 * mix(vec3(1.0, 0.97, 0.86), vec3(1.0), clamp(pixel * 20.0 - 0.6, 0.0, 1.0)), clamp(pixel * 80.0 - 0.35, 0.0, 1.0));
    color = inRedLight(color) * _Color.rgb;

    // A yellow one would turn green where its red is as bright as the screen can show it.
    float brightest = max(color.r, color.g);
    color *= min(mix(1.0, 1.7, max(strength, color.b * color.b / (brightest * brightest + 1e-6))) / max(brightest, 1e-3), 1.0);
    float alpha = clamp((1.0 - length(cross(n, eye))) / pixel, 0.0, 1.0) * clamp(_Density * 0.1, 0.0, 1.0);
    oColor = vec4(broughtBack(color) * alpha, alpha);
}
#endif
