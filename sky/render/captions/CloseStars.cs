using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Bright stars beside still brighter ones. From afar both are one dot, and one dot has one name.</summary>
/// <param name="stars">The brightest first.</param>
internal sealed class CloseStars(IReadOnlyList<(Star Star, Vector3 Direction)> stars)
{
    // Fainter ones get names only in fields so narrow that they stand apart.
    private const float Faintest = 4;

    // Radians: four minutes.
    private const float Close = 0.0012f;

    private const float ApartPixels = 8;

    private readonly Dictionary<int, float> _fromBrighter = Find(stars);

    public bool IsApart(Star star, IViewer viewer) => !_fromBrighter.TryGetValue(star.Id, out var angle)
        || SkyUtils.PixelSizeByRadius(viewer.Height, viewer.Tan, angle / 2, 1) >= ApartPixels;

    private static Dictionary<int, float> Find(IReadOnlyList<(Star Star, Vector3 Direction)> stars)
    {
        var found = new Dictionary<int, float>();
        for (var i = 1; i < stars.Count && stars[i].Star.Magnitude <= Faintest; i++)
            for (var brighter = 0; brighter < i; brighter++)
                if (Vector3.Distance(stars[i].Direction, stars[brighter].Direction) is < Close and var angle)
                    found[stars[i].Star.Id] = Math.Min(angle, found.GetValueOrDefault(stars[i].Star.Id, Close));
        return found;
    }
}
