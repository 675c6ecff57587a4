// The Sun alone, in its own light; bodies before it are black.
//
// queue 2000, blend over, depth write, cull back, passes 2, tag RenderType Sun Body

#ifdef VERTEX
void main()
{
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
#if PASS == 0
    oColor = vec4(_Color.rgb * vec3(1.0, 0.85, 0.6), 1.0) * _Color.a;
#else
    oColor = vec4(0.0, 0.0, 0.0, 1.0);
#endif
}
#endif
