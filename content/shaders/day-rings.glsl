// A day as three rings round one middle, each with a colour for every degree, clockwise from the top.
// _MainTex has a column for each degree and a row for each ring; aUv0 is the place from the middle, in pixels.
//
// vector _Rings 0 0 0 0                  radius of the middle of each ring, and their width, in pixels
// float _Alpha 1
// usual _MainTex Nearest Repeat 3x3
// queue 3000, blend over, depth none, batch on

VARYING vec2 place;

#ifdef VERTEX
void main()
{
    place = aUv0;
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    float pixel = fwidth(place.x);
    float turn = atan(place.x, place.y) / radians(360.0) + 0.5 / 360.0;
    oColor = vec4(0.0);
    for (int i = 0; i < 3; i++)
    {
        float cover = clamp((_Rings.w / 2.0 - abs(length(place) - _Rings[i])) / pixel + 0.5, 0.0, 1.0);
        vec4 ring = texture(_MainTex, vec2(turn, (float(i) + 0.5) / 3.0)) * cover;
        oColor = ring + oColor * (1.0 - ring.a);
    }
    oColor *= _Alpha;
}
#endif
