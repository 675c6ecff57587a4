// Arcs of glowing gas at the limb of a star, each drawn on a sheet that stands on its ground. Before the disc they are lost in its light.
//
// keywords NIGHTMODE_ON COLOR_POST_EFFECT_ON
// float _DistanceFade 0                    0 for a star too small on the screen, 1 for a large one
// vector _SunPos 0 0 0                     middle of the star
// color _FadeColor 0 0 0 0
// queue 2002, blend over, depth test, cull off

VARYING vec3 fromMiddle;
VARYING vec3 toCamera;
VARYING vec2 uv;
VARYING vec2 times;

#ifdef VERTEX
void main()
{
    vec4 world = uModel * vec4(aPosition, 1.0);

    // Ten units of the mesh are a radius.
    float radius = length(uModel[1].xyz) * 10.0;
    fromMiddle = (world.xyz - _SunPos.xyz) / radius;
    toCamera = (uCamera - world.xyz) / radius;
    uv = aUv0;
    times = aUv1;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
float gas(vec2 at)
{
    return 0.5 + 0.25 * sin(at.x * 23.0 + 3.0 * sin(at.y * 7.0)) + 0.25 * sin(at.x * 51.0 - at.y * 19.0 + 2.0 * sin(at.x * 9.0));
}

void main()
{
    vec3 eye = normalize(toCamera);
    float outside = smoothstep(0.995, 1.004, length(cross(fromMiddle, eye)));
    float time = uClock.x / times.y;

    // An arc between two feet: how far from its middle line, in shares of the sheet's height.
    float x = 2.0 * uv.x - 1.0;
    float rise = 0.62 + 0.08 * sin(6.283 * time + times.x);
    float line = rise * sqrt(max(0.0, 1.0 - x * x / 0.72));
    float wide = 0.07 + 0.1 * (1.0 - abs(x));
    float strand = exp(-pow((uv.y - line) / wide, 2.0)) * step(abs(x), 0.849);
    float feet = exp(-pow((abs(x) - 0.8) / 0.09, 2.0)) * smoothstep(line + 0.25, 0.0, uv.y);

    // Gas that rains down inside the arc.
    float veil = 0.22 * smoothstep(line, line * 0.3, uv.y) * step(abs(x), 0.8);
    float light = (strand + 0.6 * feet + veil) * (0.35 + 0.9 * gas(vec2(uv.x + times.x, uv.y * 0.6 - time * 0.35)));
    light *= smoothstep(1.0, 0.8, uv.y) * (0.8 + 0.2 * sin(6.283 * (time + times.x)));

    vec3 color = _Color.rgb * 4.0 * light * light * outside * _DistanceFade;
    color += vec3(0.5, 0.02, 0.08) * _Color.a * 4.0 * light * outside * _DistanceFade;
#ifdef COLOR_POST_EFFECT_ON
    color *= 1.0 - _FadeColor.a;
#endif
#ifdef NIGHTMODE_ON
    color = vec3(dot(color, vec3(0.3, 0.59, 0.11)), 0.0, 0.0);
#endif
    oColor = vec4(color, 0.0);
}
#endif
