// A box full of glowing points that glides towards the viewer and begins anew behind. Drawn as points only.
//
// keywords POINTS
// float _Speed 0.03                     boxes a second
// float _Size 0.9                       of a point at the far end, in pixels

// Without interpolation, and with a centre of its own: a software renderer pays for each visible point.
flat VARYING vec4 glow;
flat VARYING vec3 disc;

#ifdef VERTEX
void main()
{
    vec3 p = aPosition;
    p.z = fract(p.z - uClock.x * _Speed);
    gl_Position = uMvp * vec4(p, 1.0);

    // Nothing is smaller than a pixel: what should be gets darker. Far points fade in.
    float size = _Size / max(p.z, 0.05);
    gl_PointSize = clamp(size, 1.0, 8.0);
    disc = vec3((gl_Position.xy / gl_Position.w * 0.5 + 0.5) * uTarget.xy, 2.0 / gl_PointSize);
    glow = vec4(aColor.rgb * min(size, 1.0) * smoothstep(1.0, 0.7, p.z), 0.0);
}
#else
void main()
{
    vec2 fromCenter = (gl_FragCoord.xy - disc.xy) * disc.z;
    oColor = glow * max(1.0 - dot(fromCenter, fromCenter), 0.0);
}
#endif
