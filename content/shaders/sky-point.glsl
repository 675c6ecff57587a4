// A shining point of even size on the screen, wherever its object stands: planets, moons and small bodies, satellites, deep-sky objects, heads of meteors.
// A round disc with a soft rim; a picture gives it another shape.
//
// PICTURE: a picture that fills the disc and its rim, with the air before it.
//
// keywords PICTURE
// global float _NightMode 0             1: red light alone
// color _SkyColor 0 0 0 0 if PICTURE
// float _Scale 0.01                      diameter, as a share of the target's height
// float _Brightness 1                    of the colour, without the opacity
// float _Angle 0                         radians
// float _Glow 0                          0 to 1: light that spreads round a bright one
// queue 2010, blend over, depth none

VARYING vec2 corner;
VARYING vec2 uv;

// Half the breadth of the rim. A point of a pixel or two gets a softer one, or it would jump from pixel to pixel.
float rim()
{
    float pixels = max(_Scale * uTarget.y, 0.5);
    return mix(0.225, 2.0 / pixels, clamp((4.0 - pixels) / 2.0, 0.0, 1.0));
}

#ifdef VERTEX
void main()
{
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    corner = aUv0 * 2.0 - 1.0;
    float s = sin(_Angle);
    float c = cos(_Angle);
    vec2 turned = vec2(corner.x * c - corner.y * s, corner.x * s + corner.y * c);
    vec4 center = uMvp * vec4(0.0, 0.0, 0.0, 1.0);

    // Room for the glow.
#ifdef PICTURE
    float room = 1.0;
#else
    float room = max(1.0 + 3.0 * _Glow, 0.775 + rim());
#endif
    corner *= room;
    turned *= room;
    gl_Position = center;
    gl_Position.xy += turned * _Scale * vec2(uTarget.y / uTarget.x, 1.0) * center.w;

    // Before the globe that it fades into.
    gl_Position.z = -center.w;
}
#else
void main()
{
#ifdef PICTURE
    vec4 pixel = texture(_MainTex, uv);
    oColor = vec4(pixel.a - (pixel.a - min(pixel.rgb, pixel.a)) * (1.0 - _SkyColor.rgb), pixel.a) * _Color.a;
    oColor.gb *= 1.0 - _NightMode;
    return;
#endif
    float r = length(corner);
    float core = 1.0 - smoothstep(0.775 - rim(), 0.775 + rim(), r);
    vec4 picture = texture(_MainTex, uv);
    float reach = 1.0 + 3.0 * _Glow;
    float glow = _Glow > 0.0 ? max(1.0 - r / reach, 0.0) : 0.0;
    float alpha = _Color.a * picture.a * core;

    // The middle of a bright point burns out to white.
    vec3 light = mix(_Color.rgb * _Brightness, vec3(1.0), (0.2 + 0.5 * _Glow) * core * core);
    light = mix(light, vec3(max(light.r, max(light.g, light.b)), 0.0, 0.0), _NightMode);
    vec3 spread = light * (glow * glow * (0.25 + 0.6 * glow) * min(1.6 * _Glow, 1.0) * _Color.a);
    oColor = vec4(light * min(alpha * (1.0 + _Glow), max(alpha, core * sign(alpha))) + spread * (1.0 - core), alpha);
}
#endif
