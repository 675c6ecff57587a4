// The body of a nebula: its picture on many sheets, one behind the other. Each shows only the gas that lies at its depth: bright clouds stand out to the
// front and, weaker, to the back, like the walls of a bubble. uv0 is the place in the picture.
//
// float _Fade 1                          light of one sheet
// matrix _Rotation                       of the body
// queue 1200, blend over, depth none, cull off

VARYING vec3 place;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    place = aPosition;
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    gl_Position = uMvp * vec4((_Rotation * vec4(aPosition, 0.0)).xyz, 1.0);
}
#else
float brightest(vec3 light)
{
    return max(light.r, max(light.g, light.b));
}

float wall(float distance)
{
    return exp(-distance * distance * 600.0);
}

void main()
{
    // As flat pictures in the sky: thinned by their own brightness.
    vec3 gas = texture(_MainTex, uv).rgb;
    gas *= brightest(gas);

    // Large clouds make the shape, small ones its relief.
    float cloud = brightest(textureLod(_MainTex, uv, 5.5).rgb);
    float height = 0.4 * sqrt(cloud) + 0.12 * (brightest(textureLod(_MainTex, uv, 3.0).rgb) - cloud);
    oColor = vec4(gas * _Color.rgb * (_Fade * (0.7 * wall(place.z + height) + 0.3 * wall(place.z - 0.8 * height))), 0.0);
}
#endif
