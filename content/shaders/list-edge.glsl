// The end of a list: its rows pass into the ground on which they lie, also where that lets something through.
//
// texture _GroundTex clear
// vector _Hidden 0 1 0 0                 shares of the height: where nothing is seen of the rows, and where all is
// float _Strength 1
// usual _MainTex 3x3
// usual _GroundTex 3x3
// blend replace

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
    float seen = smoothstep(0.0, 1.0, (uv.y - _Hidden.x) / (_Hidden.y - _Hidden.x));
    oColor = mix(texture(_MainTex, uv), texture(_GroundTex, uv), (1.0 - seen) * _Strength);
}
#endif
