// Spots of light in the lens, in a row from the Sun through the middle of the picture.
//
// include red-light
// vector _SunPosition 0 0                 on the screen, -1 to 1
// float _CameraAspect 1                   width by height
// float _Angle 0                          radians; turns the spots with the row
// float _Size 0.15                        of the largest, as a share of half the height
// float _Opacity 0
// queue 4000, blend over, depth none, cull off

VARYING vec2 uv;
VARYING vec4 tint;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    tint = aColor;

    // None lies on the Sun or in its glare. All are shares of half the height.
    float fromSun = length(_SunPosition.xy * vec2(_CameraAspect, 1.0)) * aPosition.y;
    tint.a *= smoothstep(0.12, 0.3, fromSun - aPosition.x * _Size);
    float s = sin(_Angle);
    float c = cos(_Angle);
    vec2 corner = vec2(aNormal.x * c - aNormal.y * s, aNormal.x * s + aNormal.y * c) * aPosition.x * _Size;
    vec2 place = _SunPosition.xy * (1.0 - aPosition.y) + corner * vec2(1.0 / _CameraAspect, 1.0);
    gl_Position = _Opacity > 0.0 ? vec4(place, 0.0, 1.0) : vec4(2.0, 2.0, 2.0, 1.0);
}
#else
void main()
{
    vec3 color = texture(_MainTex, uv).rgb * tint.rgb * tint.a * _Opacity;
    color = inRedLight(color);
    oColor = vec4(color, 0.0);
}
#endif
