// A solid thing in plain colour under one distant light.
//
// vector _LightDir 0.4 0.5 -0.75        towards the light, in the world
// queue 2000, depth write, cull back

VARYING vec3 normal;

#ifdef VERTEX
void main()
{
    normal = mat3(uModel) * aNormal;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    float light = max(dot(normalize(normal), normalize(_LightDir.xyz)), 0.0);
    oColor = vec4(_Color.rgb * (0.06 + 0.94 * light), 1.0);
}
#endif
