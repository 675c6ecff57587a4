// The ground of a planet, moon or craft in the light of the Sun. Its night is as opaque as its day and has the colour of the sky there, so that no star shines
// through it and no black hole stands in the blue.
//
// include tile-picture tone-curve
// keywords COLOR_POST_EFFECT_ON RIM CLOUDS RINGS REFLECT SHADOW_1 TILE
// global float _NightMode 0             1: red light alone
// global float _Bloom 0                 how far the glow of what is bright is added afterwards
// vector _LightDir 0 0 -1                  towards the Sun, in the surface's own frame
// vector _ShadowIntensity 0.2 0.8          how much of the night is seen, and the rest
// color _SkyColor 0 0 0 0
// color _FadeColor 0 0 0 0                 covers the body by its alpha
// texture _BumpTex gray
// float _OffsetFactor 1                    strength of the relief
// matrix _AcrossLight                      from the surface to the plane across the light, in radii, and towards the Sun
// matrix _MoonShadows                      one in each column: its middle in that plane, and the radii of the full and the half shadow
// texture _LightingLut white if RIM        light by the height of the Sun
// color _RimColor 0 0 0 0 if RIM
// float _Power 3 if RIM
// float _Density 10 if RIM
// texture _CloudsTex black if CLOUDS
// color _CloudsColor 0.2 0.16 0.12 1 if CLOUDS
// matrix shadowMatrix if RINGS             from the surface into the circle of the rings as the Sun sees it
// vector shadowValues 0.5 2 40 0 if RINGS  inner by outer radius, 1 by the width
// texture shadowTexture clear if RINGS     opacity from the inner to the outer edge
// color _ReflectColor 0 0 0 0 if REFLECT
// texture _Shadow1Texture white if SHADOW_1  light from the axis of another body's shadow, 0, to its edge, 1; the full shadow ends in the middle
// vector _Shadow1SP 0 0 0 if SHADOW_1      of the axis, in the world
// vector _Shadow1SPNormal 0 0 1 if SHADOW_1  along the axis
// float _Shadow1SPDistance 0 if SHADOW_1
// float _Shadow1ShadowSize 0 if SHADOW_1   radius of the half shadow
// float _Shadow1PenumbraSize 0 if SHADOW_1  its width
// float _Shadow1UmbraK 0 if SHADOW_1       shares of the picture for each unit
// float _Shadow1PenumbraK 0 if SHADOW_1
// vector _ShadowSRPos 0 0 0 if SHADOW_1    middle of this body, in the world
// usual _MainTex Bc1 Trilinear mips
// usual _CloudsTex R8 Trilinear Repeat mips
// queue 2000, blend over, depth write, cull back

VARYING vec3 place;
VARYING vec3 normal;
VARYING vec4 tangent;
VARYING vec3 toCamera;
VARYING vec2 uv;
VARYING float pixel;
#ifdef CLOUDS
VARYING vec2 uvClouds;
#endif
#ifdef SHADOW_1
VARYING vec3 fromAxis;
#endif

#ifdef VERTEX
void main()
{
    place = aPosition;
    normal = aNormal;
    tangent = aTangent;

    // The camera in the surface's own frame, where a flattened globe is round: what stands edge-on there is the limb.
    vec3 scale = vec3(length(uModel[0].xyz), length(uModel[1].xyz), length(uModel[2].xyz));
    mat3 turn = mat3(uModel[0].xyz / scale.x, uModel[1].xyz / scale.y, uModel[2].xyz / scale.z);
    toCamera = normalize(uCamera - (uModel * vec4(aPosition, 1.0)).xyz) * turn * (scale.x / scale);
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    standOnFace();
#ifdef CLOUDS
    uvClouds = aUv0 * _CloudsTex_ST.xy + _CloudsTex_ST.zw;
#endif
#ifdef SHADOW_1
    vec3 fromPoint = (uModel * vec4(aPosition, 1.0)).xyz - _Shadow1SP.xyz;
    fromAxis = fromPoint - _Shadow1SPNormal.xyz * dot(fromPoint, _Shadow1SPNormal.xyz);
#endif
    gl_Position = uMvp * vec4(aPosition, 1.0);

    // Its size in radii.
    pixel = 2.0 * gl_Position.w / (uProjection[1][1] * uTarget.y * scale.x);
#ifdef CLOUDS
    // A little above the ground.
    gl_Position = uMvp * vec4(aPosition * 1.002, 1.0);
#endif
}
#else

#ifdef RINGS
float ringShadow()
{
    // Only the half behind the rings, as the Sun sees it.
    if (place.y * _LightDir.y > 0.0)
        return 1.0;
    float r = length((shadowMatrix * vec4(place, 1.0)).xy);
    float across = (r - shadowValues.x) * shadowValues.y;
    float inside = step(0.0, across) * step(across, 1.0);
    return 1.0 - inside * texture(shadowTexture, vec2(across, 0.5)).a * 0.85;
}
#endif

// What its moons leave of the Sun.
float moonShadows()
{
    vec3 at = (_AcrossLight * vec4(place, 1.0)).xyz;
    float light = 1.0;
    for (int i = 0; i < 4 && _MoonShadows[i].w > 0.0; i++)
    {
        vec4 shadow = _MoonShadows[i];

        // A moon that seems smaller than the Sun covers a part of him.
        float size = (shadow.w + shadow.z) / (shadow.w - shadow.z);
        light -= min(size * size, 1.0) * (1.0 - smoothstep(abs(shadow.z), shadow.w, distance(at.xy, shadow.xy)));
    }
    return at.z > 0.0 ? max(light, 0.0) : 1.0;
}

#ifdef SHADOW_1
vec3 castShadow()
{
    float r = length(fromAxis);
    float full = _Shadow1ShadowSize - _Shadow1PenumbraSize;
    float at = r < full ? r * _Shadow1UmbraK : 0.5 + (r - full) * _Shadow1PenumbraK;
    return texture(_Shadow1Texture, vec2(0.5, at)).rgb;
}
#endif

void main()
{
    vec3 n = normalize(normal);
    vec3 sun = normalize(_LightDir.xyz);
#ifdef TILE
    vec4 tangent = vec4(-n.z, 0.0, n.x, -1.0);
    vec2 onGlobe = _Tile < 0.5 ? onMap(n) : vec2(0.0);
#else
    vec2 onGlobe = uv;
#endif
    vec3 relief = picture(_BumpTex, _BumpTex_ST, onGlobe) * 2.0 - 1.0;
    relief *= abs(relief);
    vec3 east = normalize(tangent.xyz);
    vec3 slope = normalize(n + (east * relief.x + cross(n, east) * tangent.w * relief.y) * _OffsetFactor);

    // Mountains cast no light beyond the terminator.
    float height = dot(n, sun);
    float day = clamp(dot(slope, sun), 0.0, 1.0);

    // Dust sends much of the light straight back: a full disc is as bright at its limb as in its middle.
    day = mix(day, 2.0 * day / (day + max(dot(n, normalize(toCamera)), 0.0) + 0.05), 0.85) * smoothstep(-0.02, 0.06, height);
    vec3 light = vec3(min(day, 1.0));
#ifdef RIM
    // Clouds and dusty air are bright up to the limb, in a thin crescent too.
    light = max(light, texture(_LightingLut, vec2(0.5, dot(slope, sun) * 0.5 + 0.5)).rgb);
#endif
#ifdef RINGS
    // Both planets with rings are balls of haze, which grow dark towards the limb.
    light = vec3(min(pow(clamp(height, 0.0, 1.0), 0.85) * pow(max(dot(n, normalize(toCamera)), 0.02), -0.15), 1.0));
    light *= ringShadow();
#endif
#ifdef SHADOW_1
    light *= castShadow();
#endif
    // The glow of the globe around will lie over these small spots, which are black: it is taken off before.
    if (_MoonShadows[0].w > 0.0)
        light *= mix(-0.6 * _Bloom, 1.0, moonShadows());

    // Twice the same share: a night that is half seen when it fills the window is a mere breath from afar.
    float night = _ShadowIntensity.x * _ShadowIntensity.x * 0.5;
    vec3 ground = picture(_MainTex, _MainTex_ST, onGlobe) * _Color.rgb;

    // The last pixel of the limb is a soft one.
    vec3 eye = normalize(toCamera);
    float fromMiddle = length(cross(n, eye));
    float alpha = _Color.a * clamp((1.0 - fromMiddle) / pixel, 0.0, 1.0);
#ifdef CLOUDS
    // Thin streaks over the ground of another layer.
    #ifdef TILE
    float cloud = picture(_CloudsTex, _CloudsTex_ST, onGlobe).r;
#else
    float cloud = texture(_CloudsTex, uvClouds).r;
#endif
    ground = _CloudsColor.rgb * 2.5;
    alpha *= cloud * 0.35;
#endif
    vec3 color = ground * mix(light, vec3(1.0), night);
#ifdef REFLECT
    vec3 mirrored = reflect(-eye, slope);
    color += _ReflectColor.rgb * pow(max(dot(mirrored, sun), 0.0), 16.0);
#endif
#ifdef RIM
    float edge = 1.0 - clamp(dot(n, eye), 0.0, 1.0);
    color += _RimColor.rgb * light * pow(edge, _Power) * _Density * 0.1;
#endif

    // The air before it adds its own light.
    color = 1.0 - (1.0 - min(color, 1.0)) * (1.0 - _SkyColor.rgb);
#ifdef COLOR_POST_EFFECT_ON
    color = mix(color, _FadeColor.rgb, _FadeColor.a);
#endif

    // Of a grey map that the night has tinted red, the red is all there is.
    color = mix(color, vec3(max(dot(color, vec3(0.3, 0.59, 0.11)), color.r), 0.0, 0.0), _NightMode);
    oColor = vec4(broughtBack(color) * alpha, alpha);
#ifdef RINGS
    // Rings behind the soft pixel of the limb are drawn later: it must not hide them.
    gl_FragDepth = alpha < 0.98 * _Color.a ? 1.0 : gl_FragCoord.z;
#endif
}
#endif
