// Brings colours beyond white back to what a screen shows and leaves the others as they are.
//
// global float _ToneCurve 0             what is drawn brings its own colours back, where no pass over the whole picture does it for them

vec3 broughtBack(vec3 color, float strength)
{
    // Up to 0.7 nothing changes; from there on brightness approaches 1 and never gets there. All channels by the same factor: a bright orange stays orange.
    float b = max(max(color.r, max(color.g, color.b)), 0.7);
    return color * mix(1.0, (b - 0.49) / ((b - 0.4) * b), strength);
}

vec3 broughtBack(vec3 color)
{
    return broughtBack(color, _ToneCurve);
}
