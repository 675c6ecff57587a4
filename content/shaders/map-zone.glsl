// Zones on the map of the world: plain areas, and lines whose width and soft edges are counted in pixels. The normal moves a corner by so many.
// Drawings reach a little beyond the edges of the world. There the next copy of it begins, and what is half clear must not lie on itself.
// queue 3000, cull off

VARYING vec4 tint;
VARYING float world;

#ifdef VERTEX
void main()
{
    tint = vec4(aColor.rgb * aColor.a, aColor.a);
    world = aPosition.x;
    gl_Position = uMvp * vec4(aPosition, 1.0);
    gl_Position.xy += aNormal.xy * 2.0 * uTarget.zw * gl_Position.w;
}
#else
void main()
{
    if (world < 0.0 || world >= 1.0)
        discard;
    oColor = tint;
}
#endif
