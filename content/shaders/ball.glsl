// A solid thing in plain colour, or with a picture on it, under one distant light.
//
// vector _LightDir 0.4 0.5 -0.75        towards the light, in the world
// usual _MainTex Bc1 Trilinear mips
// queue 2000, depth write, cull back

VARYING vec3 normal;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    normal = mat3(uModel) * aNormal;
    uv = aUv0;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    float light = max(dot(normalize(normal), normalize(_LightDir.xyz)), 0.0);
    oColor = vec4(_Color.rgb * texture(_MainTex, uv).rgb * (0.06 + 0.94 * light), 1.0);
}
#endif
