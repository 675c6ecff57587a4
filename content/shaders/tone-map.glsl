// Brings colours beyond white back to what a screen shows and leaves the others as they are. GLOW adds the light of "bloom" before that:
// on a software renderer each pass over the whole screen costs more than the arithmetic of both.
//
// float _Intensity 1
// texture _GlowTex black if GLOW
// keywords GLOW POSTEFFECTS_FADE
// global float _PostEffectsIntensity 1
// usual _MainTex Half 3x3
// usual _GlowTex Half Nearest 3x3
// usual oColor Rgba8
// blend replace

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else

// Up to here nothing changes; from here on brightness approaches 1 and never gets there.
const float shoulder = 0.7;

#ifdef GLOW
// As "bloom" has it.
vec3 shine(vec3 c)
{
    const float knee = 0.35;
    float brightest = max(c.r, max(c.g, c.b));
    return c * (brightest * brightest / (brightest * brightest + knee * knee));
}
#endif

void main()
{
    vec4 c = texture(_MainTex, uv);
#ifdef GLOW
    c.rgb += max(texture(_GlowTex, uv).rgb - shine(c.rgb), 0.0) * (1.5 * _Intensity) / (1.0 + c.rgb);
#endif
    float brightest = max(c.r, max(c.g, c.b));
    float excess = max(brightest - shoulder, 0.0) / (1.0 - shoulder);

    // All channels by the same factor: a bright orange stays orange.
    float mapped = min(brightest, shoulder) + (1.0 - shoulder) * excess / (1.0 + excess);
    vec3 result = c.rgb * (mapped / max(brightest, 1e-4));
#ifdef POSTEFFECTS_FADE
    result = mix(c.rgb, result, _PostEffectsIntensity);
#endif
    oColor = vec4(result, c.a);
}
#endif
