// Pass 0 copies. Passes 1 and 2 blur across and upwards with seven samples, passes 3 and 4 with five.
// _Parameter.x is the distance of the samples in pixels. Without ALPHA the result has no holes.
//
// keywords ALPHA
// vector _Parameter 1 0 0 0
// blend replace, passes 5

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else

#if PASS == 1 || PASS == 2
// A bell curve cut off at three samples; they add up to 1.
const float weights[4] = float[](0.3240, 0.2320, 0.0855, 0.0205);
const int reach = 3;
#else
const float weights[3] = float[](0.4026, 0.2442, 0.0545);
const int reach = 2;
#endif

void main()
{
#if PASS == 0
    vec4 c = texture(_MainTex, uv);
#else
    vec2 direction = PASS == 1 || PASS == 3 ? vec2(1.0, 0.0) : vec2(0.0, 1.0);
    vec2 between = direction * uTarget.zw * abs(_Parameter.x);
    vec4 c = texture(_MainTex, uv) * weights[0];
    for (int i = 1; i <= reach; i++)
        c += (texture(_MainTex, uv + between * float(i)) + texture(_MainTex, uv - between * float(i))) * weights[i];
#endif
#ifndef ALPHA
    c.a = 1.0;
#endif
    oColor = c;
}
#endif
