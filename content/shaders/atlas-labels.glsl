// Names on the ground of a globe, bent round it, each with a soft dark edge: they are read on bright plains and on dark ones.
// The middles of glyphs lie further out the larger a name is, which tells its size here.
//
// texture _MainTex clear       letters: the distance from their outlines, 0.5 on these and 1 within by eight pixels
// float PSS 0                  the globe's diameter by twice the longer side of the window
// float _Alpha 1
// usual _MainTex R8
// queue 2450, blend over, depth test, cull off

VARYING vec2 uv;
VARYING float seen;

#ifdef VERTEX
void main()
{
    // The camera in the globe's own frame, where a flattened one is round.
    vec3 scale = vec3(length(uModel[0].xyz), length(uModel[1].xyz), length(uModel[2].xyz));
    mat3 turn = mat3(uModel[0].xyz / scale.x, uModel[1].xyz / scale.y, uModel[2].xyz / scale.z);

    // Large names would float so high that they are seen beside their features.
    float height = length(aPosition);
    vec3 place = aPosition * (0.6 / height + 0.4);
    vec3 toCamera = normalize(uCamera - (uModel * vec4(place, 1.0)).xyz) * turn * (scale.x / scale);
    uv = aUv0;

    // A name comes and goes softly at both ends of the sizes that can be read.
    float size = (height - 1.015) * 100.0 * PSS;
    seen = _Alpha * _Color.a * smoothstep(0.1, 0.11, size) * (1.0 - smoothstep(1.5, 1.7, size));

    // What floats a little above the ground would be seen past the limb. On the far side nothing is drawn at all.
    float facing = dot(aPosition, toCamera) / height;
    seen *= smoothstep(0.1, 0.25, facing);
    gl_Position = seen > 0.0 || facing > 0.0 ? uMvp * vec4(place, 1.0) : vec4(2.0, 2.0, 2.0, 1.0);
}
#else
void main()
{
    // Distances in pixels of the window, whatever the letter's size and however it lies.
    vec2 size = vec2(textureSize(_MainTex, 0)), right = dFdx(uv) * size, up = dFdy(uv) * size;
    float reach = 8.0 * inversesqrt(abs(right.x * up.y - right.y * up.x));
    float inside = (textureLod(_MainTex, uv, 0.0).r * 2.0 - 1.0) * reach;
    float letter = clamp(inside + 0.6, 0.0, 1.0), edge = 0.65 * smoothstep(-min(reach, 2.5), -0.2, inside);
    oColor = vec4(_Color.rgb * letter, letter + (1.0 - letter) * edge) * seen;
}
#endif
