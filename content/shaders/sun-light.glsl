// The light round the Sun's disc, laid over the finished sky. The disc itself is solid in the picture.
//
// include red-light
// float _Fill 0                           how much of its light the disc gets: a large one keeps its own look
// float _White 0                          how far the disc is white where it gets some: who is dazzled sees no colour
// float _Hollow 0                         how far that look counts
// vector _Disc 0 0 0 0                    middle and radius of the disc and of the Moon, in pixels
// vector _Moon 0 0 0 0
// usual _MainTex 3x3
// blend over, depth none

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = aUv0;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
vec4 least(vec4 a, vec4 b)
{
    return b.a < a.a ? b : a;
}

// How much of a pixel lies within a circle.
float within(vec3 circle)
{
    return clamp(circle.z + 0.5 - distance(gl_FragCoord.xy, circle.xy), 0.0, 1.0);
}

void main()
{
    vec4 own = texture(_MainTex, uv), beside = own;
    float disc = own.a;
    if (_Hollow > 0.0)
    {
        // The picture has fewer pixels than the screen, and the edge of its disc has steps: light beside it is taken from where it is clear of that.
        vec2 side = 1.5 / vec2(textureSize(_MainTex, 0));
        beside = least(least(own, texture(_MainTex, uv + side)), texture(_MainTex, uv - side));
        beside = least(least(beside, texture(_MainTex, uv + vec2(side.x, -side.y))), texture(_MainTex, uv - vec2(side.x, -side.y)));
        beside = mix(own, beside, _Hollow);
        disc = mix(disc, within(_Disc.xyz - vec3(0.0, 0.0, 1.5)) * (1.0 - within(_Moon.xyz)), _Hollow);
    }
    vec3 light = mix(beside.rgb, mix(own.rgb, vec3(max(own.r, max(own.g, own.b))), _White) * _Fill, disc) * _Color.a;
    light = inRedLight(light);

    // Light on light: a yellow one would turn green where its red is as bright as the screen can show it.
    oColor = vec4(light, max(light.r, max(light.g, light.b)));
}
#endif
