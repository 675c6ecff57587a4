// Where stars stood a moment ago: an arc round the pole behind each. The mesh is one of stars, in the axes of the equator with the pole up.
//
// float _TanCamera 0.002                half the width of an arc, in radians
// float _Rotation 0                     length of an arc, in radians
// float _Transparency 1
// queue 1100

VARYING vec2 place;
VARYING vec3 glow;

#ifdef VERTEX
void main()
{
    vec2 corner = sign(aNormal.xy);
    float along = 0.5 * corner.x + 0.5;
    float s = sin(-_Rotation * along);
    float c = cos(-_Rotation * along);
    vec3 p = vec3(aPosition.x * c - aPosition.z * s, aPosition.y, aPosition.x * s + aPosition.z * c);
    vec3 north = vec3(0.0, 1.0, 0.0) - p * p.y;

    // Faint stars leave a thin, faint trace.
    float size = clamp(abs(aNormal.y) / 8.0, 0.2, 1.0);
    p += north / max(length(north), 0.001) * (corner.y * _TanCamera * sqrt(size) * (1.0 - 0.6 * along));
    place = vec2(along, corner.y);
    glow = _Color.rgb * aColor.rgb * (0.9 * _Color.a * _Transparency * size);
    gl_Position = uMvp * vec4(p, 1.0);
}
#else
void main()
{
    float rest = 1.0 - place.x;
    // The star itself covers the beginning.
    oColor = vec4(glow * (smoothstep(0.0, 0.12, place.x) * rest * (1.0 - place.y * place.y)), 0.0);
}
#endif
