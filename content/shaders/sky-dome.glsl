// The light of the sky: daylight, dusk, moonlight, airglow and eclipses. AtmosphereModel computes the same for one direction and says what the values are.
// The mesh is a grid over the whole picture, from -1 to 1; the object's axes are those of the horizon, with the zenith up. At every zoom the cells are
// small beside what changes in the sky, and a software renderer would need three times as long for each pixel. Only the edge of the ground is sharp.
// Daylight hides what lies behind, the night doesn't.
//
// vector sunPos 0 0 1 0                 lifted near the horizon
// vector colorSunPos 0 0 1 0            never far below the horizon
// vector moonPos 0 -1 0 0
// float eclipseFactor 1
// float eclipseNight 0                  how far the night of a total eclipse has come
// float lightPollutionLuminance 0.0004
// float bMoonTerm1 0
// float bTwilightTerm 0
// float bNightTerm 0
// float duskBlue 0
// float lowSun 0
// float outshoneBySun 0                 how far the sky stays darker than the Sun in it
// float sunsetRose 0                    along the horizon
// float K 0.2
// float C3 0
// float C4 0
// float alphaWaOverAlphaDa 1
// float oneOverGamma 0.45
// float term2TimesOneOverMaxdLpOneOverGamma 1
// float term_x 0.25
// float Ax 0
// float Bx 0
// float Cx 0
// float Dx 0
// float Ex 0
// float term_y 0.25
// float Ay 0
// float By 0
// float Cy 0
// float Dy 0
// float Ey 0
// float brightnessScale 1
// float groundShare 0                   how far ground is seen below the horizon
// texture _BandTex black                the Milky Way, which lies behind the air; a narrow field has no pass of its own for it
// matrix _Band                          the place of its band, whose middle runs round y
// color _BandColor 0 0 0 0
// float _Glass 0 if GLASS                 how much the ground hides
// include red-light
// keywords DARK BRIGHT GROUND GLASS
// queue 1900, blend replace if DARK, blend replace if BRIGHT
//
// DARK: the air hides nothing, and is drawn before the stars, which costs less. BRIGHT: it hides all. GROUND: some of that is in the picture.
// GLASS: the ground alone, once more and before all that has set, which is seen through it as through dark glass.

noperspective VARYING vec4 light;
noperspective VARYING float grain;
#if defined(GROUND) || defined(GLASS)
noperspective VARYING vec4 below;        // the ground's colour, and how many pixels the horizon lies below this one
#endif

#ifdef VERTEX
const float LOG2_10 = 3.3219281;

float pow10(float x)
{
    return exp2(LOG2_10 * x);
}

float arcCos(float x)
{
    float x2 = x * x;
    return 1.5707964 - (x + x * x2 * (0.16666667 + x2 * (0.075 + 0.04464286 * x2)));
}

// Scattered light round a body at an angle, for the share of its light that the air lets through.
float scattered(float through, float angle, float cosAngle, float core)
{
    return through * (229086.77 * (1.06 + cosAngle * cosAngle) + 18886.28 / (angle * angle + core) + pow10(6.15 - 1.43239 * angle))
        + (1.0 - through) * 440000.0;
}

float luminance(float cosMoon, float cosSun, float cosZenith)
{
    float height = abs(cosZenith);
    float airMass = 1.0 / (height + 0.025 * exp(-11.0 * height));
    float through = pow10(-0.4 * K * airMass);
    float sun = arcCos(cosSun);
    float day = 9.289663e-12 * scattered(C4, sun + 0.001, cosSun, 0.0007);
    float twilight = 1.7453293 / (sun + 1.0) * pow10(bTwilightTerm + 0.06366198 * arcCos(height) / max(K, 0.05));
    float b = day / (1.0 + day / max(twilight, 1e-30));
    if (bMoonTerm1 > 0.0)
    {
        // Exact at all angles: a change of formula would draw a ring round the Moon.
        float cosAngle = min(cosMoon, 1.0);
        b += bMoonTerm1 * scattered(C3, acos(cosAngle), cosAngle, 0.0005);
    }
    b = (1.0 - through) * b + through * bNightTerm * (0.4 + 0.6 * inversesqrt(0.04 + 0.96 * cosZenith * cosZenith));
    return max(b, 0.0) * 2.7504975e9;
}

// The brightest haze by day is nearly white; that of a sunset keeps its colour, and stays darker than the Sun in it. The horizon is rose.
vec3 exposed(vec3 rgb, float height)
{
    rgb = max(rgb, 0.0);
    float brightest = max(max(rgb.r, max(rgb.g, rgb.b)), 1e-6);
    float over = max(brightest - 0.79, 0.0);
    float level = mix(min(brightest, 1.0), min(brightest, 0.79) + over / (1.0 + over / 0.07), outshoneBySun) / brightest;
    float white = (1.0 - lowSun) * smoothstep(0.8, 1.3, brightest) * 0.65;
    return level * mix(rgb, vec3(brightest), white) * (1.0 - vec3(0.13, 0.32, 0.1) * (sunsetRose * exp(-16.0 * height)));
}

// In a narrow field the sky darkens as in a telescope: the haze of the day towards deep blue, and a sunset in its own colours.
vec3 faded(vec3 rgb)
{
    float brightest = max(max(rgb.r, max(rgb.g, rgb.b)), 1e-6);
    vec3 own = pow(max(rgb, 1e-6) / brightest, vec3(2.5 - 1.5 * brightnessScale));
    return brightnessScale * brightest * mix(own, vec3(0.34, 0.5, 1.0), (1.0 - brightnessScale) * (1.0 - lowSun));
}

// As through dark glass, the darker the farther down.
vec3 grounded(vec3 rgb, float height)
{
    float level = 0.42 + 0.22 * exp(12.0 * min(height, 0.0));
    return mix(rgb, level * mix(rgb, vec3(dot(rgb, vec3(0.299, 0.587, 0.114))), 0.35), groundShare);
}

// The picture goes once round, and an eighth of a turn from its lower to its upper edge.
vec3 band(vec3 v)
{
    vec2 uv = vec2(atan(v.x, v.z) * 0.15915494, asin(clamp(v.y, -1.0, 1.0)) * 1.2732395) + 0.5;
    return textureLod(_BandTex, uv, 0.0).rgb * _BandColor.rgb * step(abs(uv.y - 0.5), 0.5);
}

void main()
{
    // A software renderer draws blocks of pixels, and those twice that lie in two cells. So no cell ends within one.
    const float BLOCK = 4.0;
    vec2 pixel = BLOCK * ceil((aPosition.xy * 0.5 + 0.5) * uTarget.xy / BLOCK - 0.01);
    vec2 at = 2.0 * pixel * uTarget.zw - 1.0;
#if defined(GROUND) || defined(GLASS)
    // What one goes up from each pixel to the next.
    vec3 zenith = mat3(uView) * uModel[1].xyz;
    vec2 rise = zenith.xy / vec2(uProjection[0][0], uProjection[1][1]);
    float perPixel = max(length(2.0 * uTarget.zw * rise), 1e-9);
#endif
#ifdef GLASS
    // Cells of the sky are folded together on the horizon, and cost nothing.
    float over = max(dot(at, rise) - zenith.z - perPixel, 0.0);
    if (over > 0.0)
        at -= abs(rise.y * uTarget.w) >= abs(rise.x * uTarget.z) ? vec2(0.0, over / rise.y) : vec2(over / rise.x, 0.0);
#endif
    vec3 inView = vec3(at.x / uProjection[0][0], at.y / uProjection[1][1], -1.0);
    vec3 v = normalize(inView * mat3(uView) * mat3(uModel));
    gl_Position = vec4(at, 0.0, 1.0);
    grain = dot(pixel, vec2(0.06711056, 0.00583715));

    float cosSun = clamp(dot(v, sunPos.xyz), -1.0, 1.0);
    float Y = lightPollutionLuminance + luminance(dot(v, moonPos.xyz), cosSun, v.y) * eclipseFactor + 0.0001;
    cosSun = clamp(dot(v, colorSunPos.xyz), -1.0, 1.0);
    float angle = acos(cosSun);
    float height = max(abs(v.y), 1e-6);
    float slant = 1.0 / height;
    vec2 xy = vec2(term_x, term_y) * (1.0 + vec2(Ax, Ay) * exp(vec2(Bx, By) * slant))
        * (1.0 + vec2(Cx, Cy) * exp(vec2(Dx, Dy) * angle) + vec2(Ex, Ey) * (cosSun * cosSun));
    float blue = duskBlue * (1.0 - exp(-4.0 * height) * (0.35 + 0.65 * max(cosSun, 0.0)));
    xy = min(xy.x, xy.y) < 0.0 ? vec2(0.25) : mix(xy, vec2(0.24, 0.245), blue);

    // The less light there is, the less colour the eye sees; at night all is blue-grey.
    float s = smoothstep(0.0, 1.0, (log2(Y) / LOG2_10 + 2.0) / 2.6);
    xy = mix(vec2(0.25), xy, s);
    Y *= s + 0.4468 * (1.0 - s) * (1.33 * (1.0 + xy.y / xy.x + xy.x * (1.0 - xy.x - xy.y)) - 1.68);

    float a = pow(Y * 3.1415927e-4, alphaWaOverAlphaDa * oneOverGamma) * term2TimesOneOverMaxdLpOneOverGamma;
    vec3 xyz = vec3(xy.x / xy.y, 1.0, (1.0 - xy.x - xy.y) / xy.y) * a;
    vec3 rgb = mat3(3.2404542, -0.969266, 0.0556434, -1.5371385, 1.8760108, -0.2040259, -0.4985314, 0.041556, 1.0572252) * xyz;
    rgb = exposed(rgb, height);
    vec3 total = vec3(0.102, 0.141, 0.267) * (1.0 + 0.35 * exp(-3.0 * height)) + vec3(0.42, 0.2, -0.12) * exp(-9.0 * height);
    rgb = faded(mix(rgb, total, eclipseNight));

    // The first stars stand in a dusk that is still blue.
    float dusk = 0.3 * mix(duskBlue, 0.7, eclipseNight);
    light = vec4(rgb, smoothstep(0.1 + dusk, 0.5 + dusk, max(rgb.g, rgb.b)) * brightnessScale);
    vec3 behind = _BandColor.a > 0.0 ? band(normalize(inView * mat3(uView) * mat3(_Band))) * (1.0 - light.a) : vec3(0.0);
    light.rgb = min(light.rgb + behind, 1.0);
#if defined(GROUND) || defined(GLASS)
    below = vec4(grounded(rgb, v.y), (dot(at, rise) - zenith.z) / perPixel);
#endif
#ifdef GROUND
    below.rgb = min(below.rgb + behind, 1.0);
#endif
#ifdef GLASS
    // By night the ground has a darkness of its own.
    below.rgb = mix(vec3(0.028, 0.03, 0.034), min(below.rgb, 1.0), groundShare * brightnessScale);
    below.rgb = inRedLight(below.rgb);
#endif
}
#else
#ifdef GLASS
void main()
{
    oColor = vec4(below.rgb, 1.0) * (_Glass * clamp(0.5 - below.a, 0.0, 1.0));
}
#else
void main()
{
    // A trace of noise, or the slow changes of dusk and night would show as steps.
    float noise = (fract(52.982919 * fract(grain)) - 0.5) / 255.0;
    vec3 rgb = light.rgb + noise;
#ifdef GROUND
    rgb = mix(below.rgb + noise, rgb, clamp(below.a + 0.5, 0.0, 1.0));
#endif
#if defined(DARK) || defined(BRIGHT)
    oColor = vec4(rgb, 1.0);
#else
    oColor = vec4(rgb, light.a);
#endif
}
#endif
#endif
