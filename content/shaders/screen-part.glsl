// The part of a screen picture that lies behind the object. _ViewPort is the camera's area as a share of the screen: left, bottom, width, height.
//
// vector _ViewPort 0 0 1 1

VARYING vec2 uv;
VARYING vec4 tint;

#ifdef VERTEX
void main()
{
    gl_Position = uMvp * vec4(aPosition, 1.0);
    uv = _ViewPort.xy + (gl_Position.xy / gl_Position.w * 0.5 + 0.5) * _ViewPort.zw;
    tint = _Color * aColor;
    tint.rgb *= tint.a;
}
#else
void main()
{
    oColor = texture(_MainTex, uv) * tint;
}
#endif
