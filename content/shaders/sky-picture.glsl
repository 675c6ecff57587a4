// Pictures in the sky: the Milky Way, deep-sky objects, signs, meteors, tails. ADD is for what glows, COVER for what is round and hides the glow behind it,
// ENLARGED for what is larger on the screen than it was painted: to look for a smaller picture of it takes a software renderer a fifth longer.
//
// keywords ADD COVER MASK ENLARGED
// global float _NightMode 0             1: red light alone
// texture _AlphaTex white if MASK        its brightest channel thins the picture
// float _Alpha 1
// float _Brightness 1
// usual _MainTex mips if MASK
// usual _MainTex Rgb8 mips if ENLARGED
// usual _AlphaTex mips
// queue 1200, blend over, depth none

VARYING vec2 uv;
flat VARYING vec3 tint;
flat VARYING vec3 red;                   // what each channel gives to the red light

#ifdef VERTEX
void main()
{
    uv = aUv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    gl_Position = uMvp * vec4(aPosition, 1.0);
    tint = _Color.rgb * (_Color.a * _Alpha * _Brightness);
    red = tint * vec3(0.3, 0.59, 0.11) * _NightMode;
    tint *= 1.0 - _NightMode;
}
#else
void main()
{
#ifdef ENLARGED
    vec4 picture = textureLod(_MainTex, uv, 0.0);
#else
    vec4 picture = texture(_MainTex, uv);
#endif
    vec3 light = picture.rgb * tint + vec3(dot(picture.rgb, red), 0.0, 0.0);
#ifdef MASK
    vec3 mask = texture(_AlphaTex, uv).rgb;
    float left = max(mask.r, max(mask.g, mask.b));
    light *= left;
    picture.a *= left;
#endif
#if defined(ADD)
    oColor = vec4(light, 0.0);
#elif defined(COVER)
    // The mask thins the light alone, and the rim is soft.
    float whole = clamp((0.85 - 2.0 * length(uv - 0.5)) * 4.0, 0.0, 1.0);
    oColor = vec4(light, _Color.a * _Alpha * min(_Brightness, 1.0)) * whole;
#else
    oColor = vec4(light, picture.a * _Color.a * _Alpha);
#endif
}
#endif
