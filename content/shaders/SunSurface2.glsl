// A star in the light of a gradient, over which two pictures of its grain slide in opposite directions.
//
// include red-light
// texture _LightTex white                 light by strength: black up to its middle
// texture _DetailLTex gray                cells; repeats in both directions, as the next one
// texture _DetailRTex gray                wide regions
// float _AAFactor 3                       the larger, the sharper the limb
// queue 2000, blend over, depth write, cull back, tag RenderType Sun

VARYING vec3 normal;
VARYING vec3 toCamera;
VARYING vec2 uv;
VARYING float pixel;

#ifdef VERTEX
void main()
{
    vec4 world = uModel * vec4(aPosition, 1.0);
    float radius = length(uModel[0].xyz);
    normal = mat3(uModel) * aNormal / radius;
    toCamera = normalize(uCamera - world.xyz);
    uv = aUv0;
    gl_Position = uMvp * vec4(aPosition, 1.0);
    pixel = 2.0 * gl_Position.w / (uProjection[1][1] * uTarget.y * radius);
}
#else
void main()
{
    vec3 n = normalize(normal);
    vec3 eye = normalize(toCamera);
    vec2 tiles = vec2(4.0, 2.0);
    float cells = texture(_DetailLTex, uv * tiles + _DetailLTex_ST.zw).r;
    float regions = texture(_DetailRTex, uv * tiles * 0.5 + _DetailRTex_ST.zw).r;
    float limb = 1.0 - 0.6 * pow(1.0 - max(dot(n, eye), 0.0), 1.5);

    // The gradient's own middle is the horizon of a lit ground: grain uses its bright half.
    float light = texture(_LightTex, vec2(0.55 + 0.35 * cells * regions * limb + 0.1 * regions, 0.5)).r * limb;
    vec3 color = mix(vec3(0.9, 0.35, 0.08), vec3(1.0, 0.95, 0.8), light) * (0.35 + 0.65 * light);
    color = inRedLight(color);
    float alpha = clamp((1.0 - length(cross(n, eye))) * _AAFactor / (6.0 * pixel), 0.0, 1.0) * _Color.a;
    oColor = vec4(color * _Color.rgb * alpha, alpha);
}
#endif
