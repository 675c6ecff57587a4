namespace Ostrel;

/// <summary>The four basis functions of cubic Hermite interpolation. <see cref="H01"/> also serves alone as a smooth step.</summary>
public static class CubicHermite
{
    public static float H00(float t) => (2 * t * t * t) - (3 * t * t) + 1;
    public static float H10(float t) => (t * t * t) - (2 * t * t) + t;
    public static float H01(float t) => (3 * t * t) - (2 * t * t * t);
    public static float H11(float t) => (t * t * t) - (t * t);
}
