using System.Globalization;

namespace Ostrel;

/// <summary>Pictures and materials of the interface exist for several pixel densities; their names end with "@" and the pixels for each point.</summary>
public static class DensityVariants
{
    private const float Step = 0.5f;

    // What isn't there: it is asked for again at every layout, and reported once.
    private static readonly HashSet<(Type, string Folder, string Name, float PixelScale)> _missing = [];

    static DensityVariants() => Engine.OnReset(_missing.Clear);

    /// <summary>The variant of this density, else the next finer one, else the finest there is.</summary>
    /// <param name="scale">The density found.</param>
    public static T? AppropriateResource<T>(string? prefix, string? folder, float pixelScale, out float scale) where T : class
    {
        scale = 1;
        if (prefix == null || _missing.Contains((typeof(T), folder ?? "", prefix, pixelScale)))
            return null;
        if (Load<T>(prefix, folder, pixelScale) is { } exact)
        {
            scale = pixelScale;
            return exact;
        }

        T? best = null;
        for (var density = 1f; density < 2 * pixelScale; density += Step)
        {
            if (Load<T>(prefix, folder, density) is not { } found)
                continue;
            (best, scale) = (found, density);
            if (density >= pixelScale)
                break;
        }

        if (best == null && _missing.Add((typeof(T), folder ?? "", prefix, pixelScale)))
            Log.Error($"There is no {typeof(T).Name.ToLowerInvariant()} {folder}/{prefix}");
        return best;
    }

    /// <summary>The variant that takes the place of one drawn for density 1; anything else stays, and so does the scale.</summary>
    public static T? AppropriateResource<T>(T? origin, string? name, string folder, float pixelScale, ref float scale) where T : class
    {
        if (origin == null || pixelScale <= 1 || name == null || !name.EndsWith("@1", StringComparison.Ordinal))
            return origin;
        if (AppropriateResource<T>(name[..^2], folder, pixelScale, out var found) is not { } variant)
            return origin;
        scale = found;
        return variant;
    }

    private static T? Load<T>(string name, string? folder, float density) where T : class =>
        Resources.Load<T>(string.Create(CultureInfo.InvariantCulture, $"{folder}/{name}@{density}"));
}
