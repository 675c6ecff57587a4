// A lit ball on a quad: the picture of its disc, with day and night.
//
// vector _Light 0 0 1 0                  towards the Sun: x to the right, z to the viewer
// queue 3000, blend over, depth none, batch on

VARYING vec2 uv;
VARYING vec4 tint;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    tint = _Color * aColor;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    vec2 p = uv * 2.0 - 1.0;
    float r = length(p);

    // Half a pixel on either side of the limb and of the terminator.
    float pixel = fwidth(p.x);
    float inside = clamp((1.0 - r) / pixel + 0.5, 0.0, 1.0);
    float sun = dot(vec3(p, sqrt(max(0.0, 1.0 - r * r))), _Light.xyz);
    float day = smoothstep(-pixel, pixel + 0.08, sun);
    float limb = smoothstep(1.0 - 2.5 * pixel, 1.0 - pixel, r);

    // The night side is seen by its rim alone.
    vec3 light = texture(_MainTex, uv).rgb * mix(0.07, 1.15, day) + vec3(0.1 * limb * (1.0 - day));
    float alpha = tint.a * inside;
    oColor = vec4(light * tint.rgb * alpha, alpha);
}
#endif
