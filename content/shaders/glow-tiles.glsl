// Tells which tiles of a picture have light to spread, or more than a screen shows: 1 there. "tone-map" only copies the others.
// Rows count from the top, as those of a screen's memory do.
//
// texture _GlowTex black                what is bright in the picture, blurred; _MainTex is the same before
// usual _MainTex Half Nearest 3x3
// usual _GlowTex Half 3x3
// usual oColor Rgba8
// blend replace

#ifdef VERTEX
void main()
{
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else

// Of a tile, in pixels of these two pictures.
const int side = 16;

// Less than what a screen's pixel can change by.
const float faint = 0.003;

// As bright as this where the picture itself is too bright for a screen.
const float full = 0.5;

float brightest(vec3 c)
{
    return max(c.r, max(c.g, c.b));
}

void main()
{
    ivec2 last = textureSize(_GlowTex, 0) - 1;
    ivec2 from = ivec2(int(gl_FragCoord.x) * side, last.y + 1 - (int(gl_FragCoord.y) + 1) * side);
    float most = 0.0;
    float spread = 0.0;

    // The blurred picture is so soft that every second pixel is enough; light from beyond the edge counts too.
    for (int y = -1; y <= side; y += 2)
        for (int x = -1; x <= side; x += 2)
        {
            ivec2 at = clamp(from + ivec2(x, y), ivec2(0), last);
            vec3 glow = texelFetch(_GlowTex, at, 0).rgb;
            most = max(most, brightest(glow));
            spread = max(spread, brightest(glow - texelFetch(_MainTex, at, 0).rgb));
        }

    oColor = vec4(spread > faint || most > full ? 1.0 : 0.0);
}
#endif
