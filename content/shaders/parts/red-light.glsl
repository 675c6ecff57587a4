// Whoever looks at the stars keeps his eyes used to the dark: by night all that is drawn may be red.
//
// global float _NightMode 0             1: red light alone

vec3 inRedLight(vec3 color)
{
    return mix(color, vec3(dot(color, vec3(0.3, 0.59, 0.11)), 0.0, 0.0), _NightMode);
}
