// Near the edges of a wide view a small disc would be an egg: it stands there as in the middle. Sun and Moon share this, so that the one covers the other.

#ifdef VERTEX
// Moves the vertex, which has its usual place already.
// aside: from the middle of the ball, in the world; pixel: the size of one in radii
void standRound(vec3 aside, float pixel)
{
    vec3 away = normalize(uModel[3].xyz - uCamera), forward = -transpose(mat3(uView))[2];
    aside -= away * dot(aside, away);
    aside -= (away + forward) * (dot(aside, forward) / (1.0 + dot(away, forward)));
    vec4 middle = uProjection * uView * vec4(uModel[3].xyz, 1.0);
    vec2 place = (middle.xy + (uProjection * vec4(mat3(uView) * aside, 0.0)).xy) / middle.w;
    gl_Position.xy = mix(gl_Position.xy, place * gl_Position.w, clamp(30.0 * pixel - 0.5, 0.0, 1.0));
}
#endif
