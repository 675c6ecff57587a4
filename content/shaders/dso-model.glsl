// A cluster or galaxy as a cloud of soft points. Each vertex of a quad stands at its star; uv0 is the corner, the colour its light.
//
// keywords NIGHTMODE_ON
// float _MinScale 4                      of a point, pixels: smaller ones get weaker instead
// float _Scale 0                         of a point in the middle of the cloud, pixels
// matrix _Rotation                       of the cloud against the camera
// float _Brightness 1
// queue 1200, blend over, depth none

VARYING vec2 corner;
VARYING vec3 light;

#ifdef VERTEX
void main()
{
    // The near side is a little larger.
    float size = _Scale * (1.0 - 0.5 * (_Rotation * vec4(aPosition, 0.0)).z);
    float shown = max(size, _MinScale);
    corner = aUv0 * 2.0 - 1.0;
    light = aColor.rgb * aColor.a * min(size * size / (shown * shown), 1.0);
    gl_Position = uMvp * vec4(aPosition, 1.0);
    gl_Position.xy += corner * shown * uTarget.zw * gl_Position.w;
}
#else
void main()
{
    float left = max(1.0 - dot(corner, corner), 0.0);
    vec3 shine = light * _Color.rgb * (_Color.a * _Brightness * left * left);
#ifdef NIGHTMODE_ON
    shine = vec3(dot(shine, vec3(0.3, 0.59, 0.11)), 0.0, 0.0);
#endif
    oColor = vec4(shine, 0.0);
}
#endif
