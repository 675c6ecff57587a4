// The Sun alone, in its own light; bodies before it cut a hole.
//
// include red-light
// usual oColor Half
// queue 2000, blend replace, depth write, cull back, passes 2, tag RenderType Sun Body

VARYING float pixel;

#ifdef VERTEX
void main()
{
    gl_Position = uMvp * vec4(aPosition, 1.0);
    pixel = 2.0 * gl_Position.w / (uProjection[1][1] * uTarget.y * length(uModel[0].xyz));
}
#else
void main()
{
    // As its surface has it: from afar it dazzles, from near it glows.
    vec3 light = _Color.rgb * mix(vec3(1.0, 0.42, 0.1), vec3(1.0, 0.85, 0.6), clamp(pixel * 80.0 - 0.35, 0.0, 1.0));
    light = inRedLight(light);
    oColor = uPass == 0 ? vec4(light, 1.0) * _Color.a : vec4(0.0);
}
#endif
