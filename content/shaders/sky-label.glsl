// A text beside its point in the sky: it faces the viewer, has the same size everywhere, and leans with all other names.
// A unit of its mesh is half the longer side of the picture.
// OUTLINE puts a dark rim of one pixel around it, for texts over the picture of a camera; else the rim grows with the daylight, and dark letters need none.
//
// texture _MainTex clear
// color _Color 1 1 1 1
// vector _Axis 0 1 0 0                   direction on the screen; the text stands on the other side of its point
// vector _Angle 0 1 0 0                  sine and cosine by which it leans
// float _Offset 0                        from the point to the middle of the text, as a share of the shorter side
// float _Alpha 1
// global float _Daylight 0
// include dark-rim
// keywords OUTLINE
// usual _MainTex R8
// queue 2800, blend over, depth none

VARYING vec2 vUv;
VARYING vec4 vColor;

#ifdef VERTEX
void main()
{
    vec2 place = aPosition.xy * max(uTarget.x, uTarget.y) / 2.0;
    vec2 turned = vec2(place.x * _Angle.y + place.y * _Angle.x, place.y * _Angle.y - place.x * _Angle.x);
    vec4 center = uMvp * vec4(0.0, 0.0, 0.0, 1.0);
    gl_Position = center;
    gl_Position.xy += (turned - _Axis.xy * _Offset * min(uTarget.x, uTarget.y)) * 2.0 / uTarget.xy * center.w;
    vUv = aUv0;
    vColor = aColor * _Color;
}
#endif

#ifdef FRAGMENT
void main()
{
    float coverage = texture(_MainTex, vUv).r;
    vec4 color = vec4(vColor.rgb * coverage, coverage);
#ifdef OUTLINE
    float dark = 1.0;
#else
    float dark = 0.9 * _Daylight * max(vColor.r, max(vColor.g, vColor.b));
#endif
    if (dark > 0.0)
        color.a += (1.0 - coverage) * darkRim(_MainTex, vUv) * dark;
    oColor = color * vColor.a * _Alpha;
}
#endif
