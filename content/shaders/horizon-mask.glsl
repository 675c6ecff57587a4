// White wherever the object is: the mask of what lies below the horizon.
//
// queue 3000, blend over, depth none

#ifdef VERTEX
void main()
{
    gl_Position = uMvp * vec4(aPosition, 1.0);
}
#else
void main()
{
    oColor = vec4(1.0);
}
#endif
