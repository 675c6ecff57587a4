// Pass 0 copies. Passes 1 and 2 blur across and upwards with seven samples, passes 3 and 4 with five.
// _Parameter.x is the distance of the samples in pixels.
//
// float _KeepsHoles 0                     0: the result has none
// vector _Parameter 1 0 0 0
// usual _MainTex Half Nearest 3x3
// usual oColor Half
// blend replace, passes 5

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else

// Bell curves cut off at two and at three samples; with both sides they add up to 1.
const vec4 narrow = vec4(0.4026, 0.2442, 0.0545, 0.0);
const vec4 wide = vec4(0.3240, 0.2320, 0.0855, 0.0205);

void main()
{
    vec4 c = texture(_MainTex, uv);
    if (uPass > 0)
    {
        vec4 weights = uPass > 2 ? narrow : wide;
        vec2 between = (uPass % 2 == 1 ? vec2(1.0, 0.0) : vec2(0.0, 1.0)) * uTarget.zw * abs(_Parameter.x);
        c *= weights[0];
        for (int i = 1; i <= 3; i++)
            c += (texture(_MainTex, uv + between * float(i)) + texture(_MainTex, uv - between * float(i))) * weights[i];
    }

    oColor = vec4(c.rgb, mix(1.0, c.a, _KeepsHoles));
}
#endif
