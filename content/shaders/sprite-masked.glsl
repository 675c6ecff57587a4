// A picture seen through a mask with places of its own, such as a photo with round corners.
//
// texture _MaskTex white
// usual _MainTex White8 2x3
// usual _MaskTex mips
// batch on

VARYING vec2 uv;
VARYING vec2 maskUv;
VARYING vec4 tint;

#ifdef VERTEX
void main()
{
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    maskUv = aUv1;
    tint = _Color * aColor;
    tint.rgb *= tint.a;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    oColor = texture(_MainTex, uv) * tint * texture(_MaskTex, maskUv).a;
}
#endif
