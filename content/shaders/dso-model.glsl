// A cluster or galaxy as a cloud of soft points. The colour is a point's light, and its alpha also its size; a black one is dust and hides what was
// drawn before it. Each vertex of a quad stands at its star, and uv0 is the corner.
//
// keywords POINTS
// include red-light
// float _MinScale 4                      of a point, pixels: smaller ones get weaker instead
// float _Scale 0                         of a full point in the middle of the cloud, pixels
// matrix _Rotation                       of the cloud against the camera
// float _Brightness 1
// queue 1200, blend over, depth none

#ifdef POINTS
flat VARYING vec4 light;
flat VARYING vec3 disc;
#else
VARYING vec2 corner;
VARYING vec4 light;
#endif

#ifdef VERTEX
void main()
{
    // The near side is a little larger.
    float size = _Scale * aColor.a * (1.0 - 0.5 * (_Rotation * vec4(aPosition, 0.0)).z);
    float shown = max(size, _MinScale);
    float thin = min(size * size / (shown * shown), 1.0);

    // Light depends on how the disc lies; dust hides as long as anything is seen.
    bool isDust = max(aColor.r, max(aColor.g, aColor.b)) == 0.0;
    light = vec4(aColor.rgb * _Color.rgb * (_Color.a * _Brightness), isDust ? min(_Color.a * 10.0, 0.3) : 0.0) * thin;
    light.rgb *= aColor.a;
    light.rgb = inRedLight(light.rgb);
    gl_Position = uMvp * vec4(aPosition, 1.0);
#ifdef POINTS
    gl_PointSize = shown;
    disc = vec3((gl_Position.xy / gl_Position.w * 0.5 + 0.5) * uTarget.xy, 2.0 / shown);
#else
    corner = aUv0 * 2.0 - 1.0;
    gl_Position.xy += corner * shown * uTarget.zw * gl_Position.w;
#endif
}
#else
void main()
{
#ifdef POINTS
    vec2 corner = (gl_FragCoord.xy - disc.xy) * disc.z;
#endif
    float left = max(1.0 - dot(corner, corner), 0.0);
    oColor = light * (left * left);
}
#endif
