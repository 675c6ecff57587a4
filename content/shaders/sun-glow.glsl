// Blurs the light of the Sun across and upwards, and adds it to the picture.
//
// vector _Parameter 1 1 0 1               distance of the samples in pixels
// blend over, depth none, passes 3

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
    if (uPass == 2)
    {
        // What is added leaves the alpha below alone.
        oColor = vec4(texture(_MainTex, uv).rgb, 0.0);
        return;
    }

    vec2 between = (uPass == 0 ? vec2(_Parameter.x, 0.0) : vec2(0.0, _Parameter.y)) / vec2(textureSize(_MainTex, 0));
    vec4 sum = texture(_MainTex, uv) * 0.28;
    for (int i = 1; i <= 3; i++)
        sum += (texture(_MainTex, uv + between * float(i)) + texture(_MainTex, uv - between * float(i))) * (0.22 - 0.05 * float(i));
    oColor = sum;
}
#endif
