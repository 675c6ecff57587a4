// A flat band of rings: sunlight that it scatters before what it hides. The globe's shadow lies along its own z.
//
// include red-light tone-curve
// vector _LightDir 0 1 0                   towards the Sun, in the rings' own frame
// vector _ShadowIntensity 0.2 0.8
// texture _ShadowTex white                 light by the distance from the middle of the shadow, to 2 radii; its scale is the Sun's height
// float _PolarRatio 1                      polar by equatorial radius of the globe
// color _SkyColor 0 0 0 0
// usual _MainTex Trilinear mips
// usual _ShadowTex R8
// queue 2010, blend over, depth test, cull off

VARYING vec3 place;
VARYING vec3 toCamera;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    place = aPosition;
    vec3 scale = vec3(length(uModel[0].xyz), length(uModel[1].xyz), length(uModel[2].xyz));
    toCamera = normalize(uCamera - (uModel * vec4(aPosition, 1.0)).xyz) * mat3(uModel[0].xyz / scale.x, uModel[1].xyz / scale.y, uModel[2].xyz / scale.z);
    uv = aUv0;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    vec4 ring = texture(_MainTex, uv);

    // The shadow of the globe ends where the Sun looks over it.
    float slope = _ShadowTex_ST.y / 1.5;
    float height = slope * inversesqrt(1.0 + slope * slope);
    float globe = mix(_PolarRatio * _PolarRatio, 1.0, height * height);
    float fromShadow = length(vec2(place.x, place.z * height * inversesqrt(globe)));
    float light = place.z > 0.0 ? texture(_ShadowTex, vec2(fromShadow * 0.5, 0.5)).r : 1.0;

    // From the far side only what shines through is seen, and most where the rings are thin.
    float through = place.y + toCamera.y * _LightDir.y < 0.0 ? 0.25 + 0.5 * (1.0 - ring.a) : 1.0;
    vec3 color = ring.rgb * _Color.rgb * sqrt(ring.a) * light * through;
    color = broughtBack(inRedLight(color));
    // By day the rings are seen through bright air: they only add to it.
    float cover = ring.a * (1.0 - max(_SkyColor.r, max(_SkyColor.g, _SkyColor.b)));
    oColor = vec4(color, cover) * _Color.a;
}
#endif
