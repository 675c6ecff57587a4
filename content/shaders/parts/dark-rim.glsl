// A rim of one pixel round letters, so that they are read before anything bright.

#ifdef FRAGMENT
// How much of it lies at a place of the atlas that holds how much of each pixel the letters cover; the letters themselves hide it.
float darkRim(sampler2D letters, vec2 at)
{
    vec2 pixel = 1.0 / vec2(textureSize(letters, 0));
    float rim = 0.0;
    for (int x = -1; x <= 1; x++)
        for (int y = -1; y <= 1; y++)
            rim = max(rim, textureLod(letters, at + vec2(x, y) * pixel, 0.0).r * (x * y == 0 ? 0.8 : 0.4));
    return rim;
}
#endif
