// The part of a colour that glows. Below a brightness it fades away: the night sky itself must stay dark.

vec3 shine(vec3 c)
{
    const float knee = 0.35;
    float brightest = max(c.r, max(c.g, c.b));
    return c * (brightest * brightest / (brightest * brightest + knee * knee));
}
