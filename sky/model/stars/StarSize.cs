namespace Ostrel.Sky;

/// <summary>
/// How large a star is drawn, from the half size that its mesh carries. The shader "star" follows the same law, so that what is seen can be clicked.
/// </summary>
public static class StarSize
{
    /// <summary>Half size of a star of magnitude 5; fainter ones follow a power law.</summary>
    public const float RefMeshRadius = 2.5f;

    // A star smaller than the least radius gets darker by the third power, and below this share isn't drawn.
    private const float LeastLight = 0.05f;

    public static float MinRadius => 4 * Utils.PixelScale(0);
    public static float MinSelectionRadius => 3 * Utils.PixelScale(0);
    public static float MaxRadius => 20 * Utils.PixelScale(0);

    // Of a glare's width, the part that the eye takes for the star: at its rim a third of the light is left.
    private const float Core = 0.4f;

    /// <summary>How wide a glare of this half size looks.</summary>
    public static float Diameter(float radius) => 2 * Core * radius;

    /// <summary>Half size in a star mesh.</summary>
    public static float MeshRadius(float magnitude) => (float)(25 * Math.Pow(10, -magnitude / 5.0));

    /// <summary>Pixels; 0 for a star that isn't drawn.</summary>
    public static float OnScreen(float meshRadius, float magnitude, float limitMagnitude, float power, float scale)
    {
        if (magnitude >= limitMagnitude)
            return 0;
        var r = meshRadius < RefMeshRadius ? RefMeshRadius * MathF.Pow(meshRadius / RefMeshRadius, power) : meshRadius;
        r *= scale;
        var share = r / MinRadius;
        if (share < 1)
            return share * share * share < LeastLight ? 0 : r;
        var soft = 0.75f * MaxRadius;
        return r > soft ? soft * (2 - (soft / r)) : r;
    }

    /// <summary>Reaches from 2 in a wide field, where faint stars all but vanish, to 0.7 in a narrow one.</summary>
    public static float Power(double zoomCoef) => 2 - (1.3f * Math.Clamp((float)(zoomCoef - 1) * 0.25f, 0, 1));

    /// <summary>The share of its half size in the mesh with which a star is drawn that looks so many magnitudes fainter.</summary>
    public static float Dimmed(float magnitudes) => MathF.Pow(10, -magnitudes / 5);

    /// <summary>Magnitude of the faintest star that is drawn: where <see cref="OnScreen"/> comes to nothing.</summary>
    public static float Faintest(float limitMagnitude, float power, float scale, float dimmed = 1)
    {
        var least = MinRadius * MathF.Cbrt(LeastLight) / (scale * RefMeshRadius);
        return least >= 1 ? 0 : Math.Min(limitMagnitude, 5 + (5 * MathF.Log10(dimmed)) - (5 * MathF.Log10(least) / power));
    }

    /// <summary>How many stars of a mesh sorted by brightness are drawn. Normals as in the mesh, four for each star.</summary>
    /// <param name="normals">Of the mesh.</param>
    /// <param name="limitMagnitude">The first that isn't drawn.</param>
    /// <param name="power">As <see cref="Power"/> gives it.</param>
    /// <param name="scale">Pixels for each unit of half size.</param>
    /// <param name="dimmed">As <see cref="Dimmed"/> gives it.</param>
    public static int CountVisible(ReadOnlySpan<System.Numerics.Vector3> normals, float limitMagnitude, float power, float scale, float dimmed = 1)
    {
        var (visible, hidden) = (0, normals.Length / 4);
        while (visible < hidden)
        {
            var middle = (visible + hidden) / 2;
            var normal = normals[4 * middle];
            if (OnScreen(Math.Abs(normal.Y) * dimmed, normal.Z, limitMagnitude, power, scale) > 0)
                visible = middle + 1;
            else
                hidden = middle;
        }
        return visible;
    }
}
