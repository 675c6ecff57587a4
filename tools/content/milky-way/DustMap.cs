using System.Numerics;

namespace Ostrel.Content;

/// <summary>Where dust hides the Milky Way, told by the stars that are missing there.</summary>
internal sealed class DustMap
{
    /// <summary>Stars that stand before all dust, as the counts have them.</summary>
    private const float Foreground = 0.08f;

    private readonly BandMap _stars, _expected, _around;

    /// <param name="counts">Of stars, up to 1 where they cover everything.</param>
    public DustMap(BandMap counts)
    {
        var soft = counts.Soft(0.28);
        _stars = Calm(new((x, y) => -MathF.Log(1 - Math.Min(soft[x, y], 0.95f))));

        // Dust seldom lies on both sides of the plane in the same place.
        var wide = _stars.Soft(5);
        _expected = new BandMap((x, y) => Math.Max(wide[x, y], wide[x, BandMap.Height - 1 - y])).Soft(4);
        _around = _stars.Soft(4);
    }

    /// <summary>The shares of light that dust leaves of the whole disc, and of a cloud of stars whose own light is known in the large.</summary>
    public (float Disc, float Cloud) LeftOf(Vector2 place)
    {
        var stars = Math.Max(_stars.At(place) - Foreground, 0.004f);
        return (Left(stars / (_expected.At(place) - Foreground), 1.35f), Left(stars / (_around.At(place) - Foreground), 1.4f));

        // What lies behind the dust is farther away than the stars that are counted, and loses more.
        static float Left(float share, float depth) => share < 1 ? MathF.Pow(share, depth) : Math.Min(share, 2);
    }

    /// <summary>Takes the chance out of the counts where they are even, and leaves the edges of the clouds.</summary>
    private static BandMap Calm(BandMap counts)
    {
        const double Neighbourhood = 0.8;
        const float Chance = 0.025f;
        var (mean, squares) = (counts.Soft(Neighbourhood), new BandMap((x, y) => counts[x, y] * counts[x, y]).Soft(Neighbourhood));
        var edges = new BandMap((x, y) => (squares[x, y] - (mean[x, y] * mean[x, y])) is var change ? change / (change + Chance) : 0).Soft(Neighbourhood / 2);
        return new((x, y) => mean[x, y] + (edges[x, y] * (counts[x, y] - mean[x, y])));
    }
}
