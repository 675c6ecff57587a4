// Names on the ground of a globe, bent round it, each with a soft dark edge: they are read on bright plains and on dark ones.
// The middles of glyphs lie further out the larger a name is, which tells its size here.
//
// texture _MainTex clear       glyphs: how much of each pixel they cover
// float PSS 0                  the globe's diameter by twice the longer side of the window
// float _Alpha 1
// queue 2450, blend over, depth test, cull off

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
    vec3 toCamera = normalize(uCamera - (uModel * vec4(aPosition, 1.0)).xyz) * turn * (scale.x / scale);
    uv = aUv0;
    glyph = aTangent;
    isLetter = aUv1.x;

    // A name comes and goes softly at both ends of the sizes that can be read.
    float size = (length(aPosition) - 1.015) * 100.0 * PSS;
    seen = _Alpha * smoothstep(0.1, 0.11, size) * (1.0 - smoothstep(1.5, 1.7, size));

    // What floats a little above the ground would be seen past the limb. On the far side nothing is drawn at all.
    float facing = dot(normalize(aPosition), toCamera);
    seen *= smoothstep(0.1, 0.25, facing);
    gl_Position = seen > 0.0 || facing > 0.0 ? uMvp * vec4(aPosition, 1.0) : vec4(2.0, 2.0, 2.0, 1.0);
}
#else
// Beyond the glyph's own part of the atlas stand others.
float covered(vec2 at)
{
    return textureLod(_MainTex, clamp(at, glyph.xy, glyph.zw), 0.0).r;
}

void main()
{
    float alpha = seen * _Color.a;
    vec2 right = dFdx(uv), up = dFdy(uv);
    float cover = 0.0;
    if (isLetter > 0.5)
    {
        // Glyphs are drawn larger than small names are seen; for large ones one look is enough.
        vec2 texels = (abs(right) + abs(up)) * vec2(textureSize(_MainTex, 0));
        cover = max(texels.x, texels.y) < 1.3 ? covered(uv) : 0.25 * (covered(uv + (right + up) * 0.25) + covered(uv + (right - up) * 0.25)
            + covered(uv - (right - up) * 0.25) + covered(uv - (right + up) * 0.25));
        cover *= alpha;
        oColor = vec4(_Color.rgb * cover, cover);
        return;
    }
    cover = covered(uv + right * 1.5 + up * 0.5) + covered(uv - right * 0.5 + up * 1.5) + covered(uv - right * 1.5 - up * 0.5) + covered(uv + right * 0.5 - up * 1.5);
    oColor = vec4(0.0, 0.0, 0.0, min(cover * 0.35, 0.65) * alpha);
}
#endif
