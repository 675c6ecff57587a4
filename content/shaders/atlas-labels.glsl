// Names on the ground of a globe, bent round it, each with a soft dark edge: they are read on bright plains and on dark ones.
// The middles of glyphs lie further out the larger a name is, which tells its size here.
//
// texture _MainTex clear       glyphs: how much of each pixel they cover
// float PSS 0                  the globe's diameter by twice the longer side of the window
// float _Alpha 1
// queue 2450, blend over, depth test, cull off

VARYING vec3 place;
VARYING vec3 toCamera;
VARYING vec2 uv;
VARYING vec4 glyph;
VARYING float isLetter;
VARYING float seen;

#ifdef VERTEX
void main()
{
    // The camera in the globe's own frame, where a flattened one is round.
    vec3 scale = vec3(length(uModel[0].xyz), length(uModel[1].xyz), length(uModel[2].xyz));
    mat3 turn = mat3(uModel[0].xyz / scale.x, uModel[1].xyz / scale.y, uModel[2].xyz / scale.z);
    toCamera = normalize(uCamera - (uModel * vec4(aPosition, 1.0)).xyz) * turn * (scale.x / scale);
    place = aPosition;
    uv = aUv0;
    glyph = aTangent;
    isLetter = aUv1.x;

    // A name comes and goes softly at both ends of the sizes that can be read.
    float size = (length(aPosition) - 1.015) * 100.0 * PSS;
    seen = _Alpha * smoothstep(0.1, 0.11, size) * (1.0 - smoothstep(1.5, 1.7, size));
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
// Beyond the glyph's own part of the atlas stand others.
float covered(vec2 at)
{
    return textureLod(_MainTex, clamp(at, glyph.xy, glyph.zw), 0.0).r;
}

void main()
{
    // What floats a little above the ground would be seen past the limb.
    float alpha = seen * _Color.a * smoothstep(0.1, 0.25, dot(normalize(place), normalize(toCamera)));
    vec2 right = dFdx(uv), up = dFdy(uv);
    float cover = 0.0;
    if (isLetter > 0.5)
    {
        // Glyphs are drawn larger than most names are seen.
        for (int x = -1; x <= 1; x++)
            for (int y = -1; y <= 1; y++)
                cover += covered(uv + (right * float(x) + up * float(y)) / 3.0);
        cover *= alpha / 9.0;
        oColor = vec4(_Color.rgb * cover, cover);
        return;
    }
    for (int i = 0; i < 8; i++)
    {
        float angle = float(i) * 0.78539816;
        cover += covered(uv + (right * cos(angle) + up * sin(angle)) * (i % 2 == 0 ? 1.2 : 2.4));
    }
    oColor = vec4(0.0, 0.0, 0.0, min(cover * 0.2, 0.65) * alpha);
}
#endif
