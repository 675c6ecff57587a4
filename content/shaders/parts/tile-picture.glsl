// The pictures of a globe: one for all of it, or with TILE one for each square piece of a face of the cube round it.
//
// float _Tile 0 if TILE                    1 for a tile with a picture of its own

#ifdef TILE
VARYING vec3 onFace;
#endif

#ifdef VERTEX
void standOnFace()
{
#ifdef TILE
    // Exact on the flat triangles too.
    onFace = vec3(aUv0, 1.0) * inversesqrt(dot(aUv0 - 0.5, aUv0 - 0.5) + 0.25);
#endif
}
#else
// Where the map of the whole globe has a direction.
vec2 onMap(vec3 n)
{
    return vec2(atan(n.z, n.x) * 0.15915494, asin(clamp(n.y, -1.0, 1.0)) * 0.31830989) + 0.5;
}

vec3 picture(sampler2D map, vec4 place, vec2 onGlobe)
{
#ifdef TILE
    // The pictures of tiles begin and end in the middle of their outermost pixels. Until one is there, the map of the whole globe serves.
    vec2 size = vec2(textureSize(map, 0));
    vec2 at = _Tile < 0.5 ? onGlobe : ((onFace.xy / onFace.z * place.xy + place.zw) * (size - 1.0) + 0.5) / size;

    // Where both ends of the map meet nothing is small.
    vec2 right = dFdx(at), up = dFdy(at);
    return textureGrad(map, at, right - vec2(round(right.x), 0.0), up - vec2(round(up.x), 0.0)).rgb;
#else
    return texture(map, onGlobe).rgb;
#endif
}
#endif
