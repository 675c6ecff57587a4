// A shining point of even size on the screen, wherever its object stands: planets, moons and small bodies, satellites, deep-sky objects, heads of meteors.
// A round core with a soft rim; a picture gives it another shape.
//
// keywords NIGHTMODE_ON
// float _Scale 0.01                      diameter, as a share of the target's height
// float _Brightness 1                    of the colour, without the opacity
// float _Angle 0                         radians
// queue 2010, blend over, depth none

VARYING vec2 corner;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    corner = aUv0 * 2.0 - 1.0;
    float s = sin(_Angle);
    float c = cos(_Angle);
    vec2 turned = vec2(corner.x * c - corner.y * s, corner.x * s + corner.y * c);
    vec4 center = uMvp * vec4(0.0, 0.0, 0.0, 1.0);

    // Room for the rim, whose pixel must not be cut off.
    gl_Position = center;
    gl_Position.xy += turned * _Scale * vec2(uTarget.y / uTarget.x, 1.0) * center.w;
}
#else
void main()
{
    float r = length(corner);
    float core = 1.0 - smoothstep(0.45, 0.8, r);
    float glow = max(1.0 - r, 0.0);
    vec4 picture = texture(_MainTex, uv);
    float alpha = _Color.a * picture.a * clamp(core + glow * glow * 0.6, 0.0, 1.0);

    // The middle of a bright point burns out to white.
    vec3 light = mix(_Color.rgb * _Brightness, vec3(1.0), 0.35 * core * core);
#ifdef NIGHTMODE_ON
    light = vec3(dot(light, vec3(0.3, 0.59, 0.11)), 0.0, 0.0);
#endif
    oColor = vec4(light * alpha, alpha);
}
#endif
