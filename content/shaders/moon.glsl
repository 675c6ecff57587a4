// The Moon in the light of the Sun, of the Earth and in the Earth's shadow. Its night is as opaque as its day and has the colour of the sky there.
//
// keywords COLOR_POST_EFFECT_ON TILE IN_LINE
// IN_LINE is the Moon with Sun and Earth: the glare of the one or the shadow of the other lies over it.
// include red-light round-disc tile-picture tone-curve
// vector _LightDir 0 0 -1                  towards the Sun, in the surface's own frame
// vector _ShadowIntensity 0 1              how much of the night is seen, and the rest
// color _SkyColor 0 0 0 0
// color _BandColor 0 0 0 0                 of the Milky Way behind it
// color _FadeColor 0 0 0 0                 covers the Moon by its alpha
// texture _BumpTex gray
// float _BumpIntensity 0                   strength of the relief
// texture _HorizonTex gray                 how high the horizon is to the east and to the west: the Sun rises and sets there
// texture _LightTex white                  light by the height of the Sun, which stands on the horizon in the middle
// float _SoftShadow 2                      how far the terminator spreads
// float _ShiftShadow 0.5
// float _PhaseAlpha 0.03                   strength of the light of the Earth, which the eye sees brighter than it is
// float _Earthshine 1                      how much of that is seen: none by day
// float _Brightness 1
// float _MoonTexContrastCoef 1
// texture _ShadowTex white                 light by the distance from the axis of the Earth's shadow: the full shadow ends at 0.6
// vector _EarthShadowPoint 0 0 0           of the axis, in the world
// float _FakeSize 1                        how many times larger the Moon is drawn
// float _Umbra 0                           radii in Earth radii; 0 is no shadow
// float _Penumbra 0
// float _UmbraK 0                          shares of the picture for each Earth radius
// float _PenumbraK 0
// texture _GlareTex black                the glare of the Sun, which lies over the Moon as over the sky beside it
// color _GlareColor 0 0 0 0
// vector _GlarePlace 0 0 1 1             of the Sun, in the world, and how far its glare reaches there
// float _GlareFrom 0                     nearer to the Sun than this share of its reach it grows no more, or the Moon would take no bite out of the Sun
// float _Inset 0                           pixels by which its disc is smaller, so that one sees the ring that it leaves of the Sun
// float _AAFactor 3                        3 for the softest limb, 6 for the sharpest
// float _Landing 1                         0 for an observer on the ground
// usual _MainTex Bc1 Trilinear mips
// usual _BumpTex Bc5 mips
// usual _HorizonTex Bc5 mips
// queue 2000, blend over, depth write, cull back, tag RenderType Body

VARYING vec3 normal;
VARYING vec4 tangent;
VARYING vec3 toCamera;
VARYING vec2 uv;
VARYING float pixel;
VARYING float earth;
#ifdef IN_LINE
VARYING vec3 fromAxis;
VARYING vec3 sight;
#endif

#ifdef VERTEX
void main()
{
    normal = aNormal;
    tangent = aTangent;
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    standOnFace();
    float radius = length(uModel[0].xyz);
    mat3 turn = mat3(uModel[0].xyz, uModel[1].xyz, uModel[2].xyz) / radius;
    vec3 world = (uModel * vec4(aPosition, 1.0)).xyz;
    vec3 axis = turn * normalize(_LightDir.xyz);
    toCamera = normalize(uCamera - world) * turn;
    gl_Position = uMvp * vec4(aPosition, 1.0);
#ifdef IN_LINE
    sight = world - uCamera;

    // An enlarged Moon shows the shadow that its true disc is in.
    vec3 place = uModel[3].xyz - _EarthShadowPoint.xyz + (world - uModel[3].xyz) / _FakeSize;
    fromAxis = place - axis * dot(place, axis);
#endif

    // The Earth is full there when the Moon is new here. The glare of a Sun nearer than a few degrees drowns it.
    float full = 0.5 - 0.5 * dot(axis, normalize(uCamera - uModel[3].xyz));
    earth = _PhaseAlpha * _Earthshine * (1.0 - smoothstep(0.998, 0.9999, full));

    // Its size in radii.
    pixel = 2.0 * gl_Position.w / (uProjection[1][1] * uTarget.y * radius);

    // The night is as dark at every zoom, and the mountains have their shadows.
    earth *= 7.0 * full * full;
    standRound(mat3(uModel) * aPosition, pixel);
}
#else
// Slopes are stored by their roots, so that plains have fine steps.
vec2 slopes(vec2 stored)
{
    vec2 roots = stored * 2.0 - 1.0;
    return roots * abs(roots);
}

#ifdef IN_LINE
vec4 glare()
{
    if (_GlareColor.a <= 0.0)
        return vec4(0.0);
    vec3 toSun = _GlarePlace.xyz - uCamera;
    float away = length(toSun);
    float along = max(dot(sight, toSun) / away, 1e-3);
    float r = length(sight / along - toSun / away) * away / _GlarePlace.w;
    return texture(_GlareTex, vec2(0.5 + 0.5 * clamp(r, _GlareFrom, 1.0), 0.5)) * vec4(_GlareColor.rgb, 1.0) * _GlareColor.a;
}

vec3 earthShadow()
{
    float r = length(fromAxis);
    if (_Umbra <= 0.0 || r >= _Penumbra)
        return vec3(1.0);
    float at = r < _Umbra ? r * _UmbraK : 0.6 + (r - _Umbra) * _PenumbraK;
    return texture(_ShadowTex, vec2(at, 0.5)).rgb;
}
#endif

float sentBack(float height, float seen)
{
    return max(height, 0.0) / (max(height, 0.0) + seen + 0.02);
}

// A crescent thinner than a pixel or two is drawn as a line along the limb. That of a Moon which may stand before the Sun isn't.
float thread(vec3 n, vec3 eye)
{
    vec3 toSun = normalize(_LightDir.xyz);
    float phase = dot(toSun, eye);
    float width = (1.0 + phase) / pixel;
    if (width > 3.0)
        return 0.0;
    vec3 aside = n - eye * dot(n, eye);
    float r = length(aside);
    float along = max(dot(aside, toSun), 0.0) / max(r * sqrt(1.0 - phase * phase), 1e-4);
    return sqrt(along) * smoothstep(0.1, 0.5, along) * (1.0 - smoothstep(0.9, 2.0, (1.0 - r) / pixel))
        * (1.0 - smoothstep(1.5, 3.0, width)) * smoothstep(0.004, 0.024, 1.0 + phase);
}

void main()
{
    vec3 n = normalize(normal);
    vec3 sun = normalize(_LightDir.xyz);
    vec3 eye = normalize(toCamera);
    vec3 slope = n;
#ifdef TILE
    vec4 tangent = vec4(normalize(vec3(-n.z, 0.0, n.x)), -1.0);
    vec2 onGlobe = onMap(n);
#else
    vec2 onGlobe = uv;
#endif

    // On a disc of a few pixels a crescent would be lost in the softness of the limb: it is drawn wider there, and dazzles.
    float small = min(pixel, 0.17);
    float crescent = small * max(-dot(sun, eye), 0.0);
    sun = normalize(sun + eye * (3.5 * crescent));
    float day = smoothstep(-0.02, 0.03, dot(n, sun));
    if (_BumpIntensity > 0.0)
    {
        vec2 relief = slopes(picture(_BumpTex, _BumpTex_ST, onGlobe).xy) * _BumpIntensity;
        slope = normalize(n + tangent.xyz * relief.x + cross(n, tangent.xyz) * (tangent.w * relief.y));

        // Mountains throw their shadows over the plains, and are lit before these.
        vec2 horizon = slopes(textureLod(_HorizonTex, onGlobe, 0.0).xy) * _BumpIntensity;
        float above = dot(n, sun) - mix(horizon.y, horizon.x, smoothstep(-0.02, 0.02, dot(tangent.xyz, sun)));
        float edge = max(0.008, fwidth(above));
        day = mix(day, smoothstep(-edge, edge, above), _BumpIntensity);
    }

    // Peaks at the limb of a Moon that may stand before the Sun are lost beside him, or they were sparks on a black edge.
    day *= smoothstep(0.0, 0.002, 1.0 + dot(normalize(_LightDir.xyz), eye));

    // Dust sends much of the light straight back: a full Moon has a bright limb and no relief. The eye brightens the dim ground at the terminator.
    float height = dot(slope, sun);
    float seen = max(dot(slope, eye), 0.0);
    float back = sentBack(height, seen);

    // It also sees neighbours differ more than regions.
    float relief = clamp((back + 0.03) / (sentBack(dot(n, sun), max(dot(n, eye), 0.0)) + 0.03), 0.5, 2.2);
    day *= relief * sqrt(min(2.0 * back, 1.3)) * texture(_LightTex, vec2(height / (_SoftShadow * (0.1 + 0.9 * seen)) + _ShiftShadow, 0.5)).r;

    // On a small disc the plains are lost in the light around them, unless they are darker than they are. On one of a few pixels they are a breath, or a
    // bright ring would stand round a darker disc.
    vec3 map = picture(_MainTex, _MainTex_ST, onGlobe);
    float breath = 0.5 * smoothstep(0.05, 0.13, pixel);
#ifdef IN_LINE
    vec3 left = earthShadow();
    breath *= left.g;
#endif
    map = mix(map + (map - 0.6) * small * 3.5, vec3(0.9), breath);
    map = max(map, 5.0 * crescent);
    vec3 ground = max((map - 0.5) * _MoonTexContrastCoef + 0.5, 0.0) * _Color.rgb * _Brightness;
    vec3 light = vec3(day * _ShadowIntensity.y);
    float dazzle = 4.0 * small + 40.0 * crescent;
#ifdef IN_LINE
    light *= left;
    dazzle *= left.g;
#endif
    light *= 1.0 + dazzle;

    // Before a bright sky nobody sees the light of the Earth.
    float shine = earth * (1.0 - smoothstep(0.1, 0.5, max(_SkyColor.r, max(_SkyColor.g, _SkyColor.b))));
    vec3 color = ground * (light + shine * vec3(0.85, 0.95, 1.1) + _ShadowIntensity.x * 0.1);
    color = max(color, _Color.rgb * thread(n, eye));

    // What dazzles keeps its colour.
    color = mix(color, color / max(max(color.r, color.g), max(color.b, 1.0)), 0.6);

    // The light of the Earth is stronger than that of the Milky Way, which would have a hole else.
    color = max(color, 1.1 * _BandColor.rgb);

    // The air before it adds its own light.
    color = 1.0 - (1.0 - min(color, 1.0)) * (1.0 - _SkyColor.rgb);
#ifdef IN_LINE
    vec4 before = glare();
    color = color * (1.0 - before.a) + before.rgb;
#endif
#ifdef COLOR_POST_EFFECT_ON
    color = mix(color, _FadeColor.rgb, _FadeColor.a);
#endif
    color = broughtBack(inRedLight(color));
    float facing = dot(n, eye);
    float limb = clamp(((1.0 - sqrt(max(1.0 - facing * facing, 0.0))) / pixel - _Inset) * _AAFactor / 3.0, 0.0, 1.0);
    float alpha = _Color.a * mix(1.0, limb, _Landing);
    oColor = vec4(color * alpha, alpha);
}
#endif
