// Stars: each a glare of light round its direction, as large as its brightness and the zoom make it. The same law answers clicks, in StarSize.cs.
// The normal carries a corner times half the star's size, and its magnitude. As points they are white and small.
//
// keywords TWINKLE_ON TWINKLE_OFF POINTS
// float _Alpha 1
// float _Scale 1.5                      pixels for each unit of size
// float _MinRadius 4                    pixels; what should be smaller gets darker
// float _MaxRadius 20                   pixels; what should be larger grows slowly
// float _Limit 20
// float _IntTime 1                      a clock of 1 to 11 and back, in 10 seconds
// float _FracTime 0
// float _Power 2                        how fast stars under the reference size shrink
// float _RefMeshRadius 2.5              size of a star of magnitude 5
// global float _StarDimming 0           the magnitudes that a bright sky takes
// global float _LimitMagnitude 12
// global float _Twinkling 0
// usual _MainTex Trilinear mips
// queue 1100

#ifdef POINTS
flat VARYING vec4 glow;
flat VARYING vec3 disc;
#else
VARYING vec2 uv;
flat VARYING vec4 glow;
#endif

#ifdef VERTEX
float noise(float seed, float time)
{
    vec2 knots = fract(sin(vec2(floor(time), floor(time) + 1.0) * 12.9898 + seed) * 43758.547);
    return mix(knots.x, knots.y, smoothstep(0.0, 1.0, fract(time)));
}

void main()
{
    float radius = abs(aNormal.y) * exp2(-0.66438562 * _StarDimming);
    if (radius < _RefMeshRadius)
        radius = _RefMeshRadius * pow(radius / _RefMeshRadius, _Power);
    radius *= _Scale;

    float light = 1.0;
    if (radius < _MinRadius)
    {
        light = pow(radius / _MinRadius, 3.0);
        radius = _MinRadius;
    }
    else if (radius > 0.75 * _MaxRadius)
        radius = 0.75 * _MaxRadius * (2.0 - 0.75 * _MaxRadius / radius);
    bool isSeen = light >= 0.05 && aNormal.z < _LimitMagnitude;

    // The limit moves with the zoom: no star comes or goes at once.
    light *= min(3.0 * (_LimitMagnitude - aNormal.z), 1.0);

#ifdef TWINKLE_ON
    float seed = dot(aPosition, vec3(127.1, 311.7, 74.7));
    float time = _IntTime + _FracTime;
    float dip = _Twinkling * (0.5 * noise(seed, time) + 0.5 * noise(seed + 3.0, time * 5.0));
    light *= 1.0 - 0.25 * dip;
    radius *= 1.0 - 0.45 * dip;
#endif

    glow = vec4(_Color.rgb * (_Color.a * _Alpha * light), 0.0);
    gl_Position = uMvp * vec4(aPosition, 1.0);
#ifdef POINTS
    // The glow beyond is too faint to be worth its pixels.
    gl_PointSize = max(1.5 * radius, 1.0);
    disc = vec3((gl_Position.xy / gl_Position.w * 0.5 + 0.5) * uTarget.xy, 2.0 / gl_PointSize);
#else
    vec2 corner = sign(aNormal.xy);
    gl_Position.xy += corner * (2.0 * radius * gl_Position.w) * uTarget.zw;
    uv = aUv0;
#endif
    if (!isSeen)
        gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
}
#else
void main()
{
#ifdef POINTS
    vec2 fromCenter = (gl_FragCoord.xy - disc.xy) * disc.z;
    float rest = max(1.0 - dot(fromCenter, fromCenter), 0.0);
    oColor = glow * (rest * rest * rest);
#else
    oColor = glow * vec4(texture(_MainTex, uv).rgb, 0.0);
#endif
}
#endif
