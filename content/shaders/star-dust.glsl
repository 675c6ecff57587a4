// The stars of the Milky Way, too faint to be seen alone, as points of even size. Drawn as points only.
// The alpha of their colour is the depth from which on they come out.
//
// keywords POINTS
// include red-light
// float _Alpha 1
// float _Brightness 1
// float _Depth 0                        how deep the view reaches: one more for each doubling of the zoom
// float _Size 2.2                       pixels
// queue 1001

// Without interpolation, and with a centre of its own: a software renderer pays for each visible point.
flat VARYING vec4 glow;
flat VARYING vec3 disc;

#ifdef VERTEX
void main()
{
    float deeper = _Depth - aColor.a;

    // Each depth has four times as many stars, and shows those of the one before three times as bright.
    float light = min(0.18 * exp2(1.6 * deeper), 1.0) * min(6.0 * deeper, 1.0);
    gl_Position = light > 0.0 ? uMvp * vec4(aPosition, 1.0) : vec4(2.0, 2.0, 2.0, 1.0);
    gl_PointSize = _Size * (0.7 + 0.4 * light);
    disc = vec3((gl_Position.xy / gl_Position.w * 0.5 + 0.5) * uTarget.xy, 2.0 / gl_PointSize);
    glow = vec4(aColor.rgb * _Color.rgb * (_Color.a * _Alpha * _Brightness * light), 0.0);
    glow.rgb = inRedLight(glow.rgb);
}
#else
void main()
{
    vec2 fromCenter = (gl_FragCoord.xy - disc.xy) * disc.z;
    oColor = glow * max(1.0 - dot(fromCenter, fromCenter), 0.0);
}
#endif
