// Zones on the map of the world: plain areas, and lines whose width and soft edges are counted in pixels. The normal moves a corner by so many.
// queue 3000, cull off

VARYING vec4 tint;

#ifdef VERTEX
void main()
{
    tint = vec4(aColor.rgb * aColor.a, aColor.a);
    gl_Position = uMvp * vec4(aPosition, 1.0);
    gl_Position.xy += aNormal.xy * 2.0 * uTarget.zw * gl_Position.w;
}
#else
void main()
{
    oColor = tint;
}
#endif
