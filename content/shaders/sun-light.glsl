// The light round the Sun's disc, laid over the finished sky. The disc itself is solid in the picture.
//
// include red-light
// float _Fill 0                           how much of its light the disc gets: a large one keeps its own look
// float _White 0                          how far the disc is white where it gets some: who is dazzled sees no colour
// usual _MainTex 3x3
// blend over, depth none

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    vec4 c = texture(_MainTex, uv);
    vec3 light = mix(c.rgb, vec3(max(c.r, max(c.g, c.b))), c.a * _White) * mix(1.0, _Fill, c.a) * _Color.a;
    light = inRedLight(light);

    // Light on light: a yellow one would turn green where its red is as bright as the screen can show it.
    oColor = vec4(light, max(light.r, max(light.g, light.b)));
}
#endif
