// Brings colours beyond white back to what a screen shows. GLOW adds the light of "bloom" before that: on a software renderer each pass over the
// whole screen costs more than the arithmetic of both. It leaves out the tiles that have no such light; REST copies those.
//
// include shine tone-curve
// float _Strength 1                     0: nothing is brought back
// float _Intensity 1
// texture _GlowTex black if GLOW
// texture _TilesTex white if GLOW REST  as "glow-tiles" draws them
// keywords GLOW REST
// usual _MainTex Half 3x3
// usual _MainTex Half Nearest 3x3 if GLOW REST
// usual _GlowTex Half 3x3
// usual _TilesTex Nearest 3x3
// usual oColor Rgba8
// blend replace

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    gl_Position = uMvp * vec4(aPosition, 1.0);
#if defined(GLOW) || defined(REST)
    float glows = textureLod(_TilesTex, aUv1, 0.0).r;
#ifdef REST
    glows = 1.0 - glows;
#endif
    if (glows < 0.5)
        gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
#endif
}
#else

void main()
{
    vec4 c = texture(_MainTex, uv);
#ifndef REST
#ifdef GLOW
    vec3 own = max(c.rgb, 0.0);
    c.rgb += max(texture(_GlowTex, uv).rgb - shine(own), 0.0) * (1.5 * _Intensity) / (1.0 + own);
#endif
    c.rgb = broughtBack(c.rgb, _Strength);
#endif
    oColor = c;
}
#endif
