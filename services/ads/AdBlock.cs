namespace Ostrel.Service.Ads;

/// <summary>The rule of one moment at which an ad may be shown.</summary>
internal sealed class AdBlock
{
    public required string AdId { get; init; }

    /// <summary>Of real time since the start; -1 for none.</summary>
    public float AdDelayInSeconds { get; init; } = -1;

    /// <summary>Times the usual length of a session; -1 for none.</summary>
    public float AdDelayInPercents { get; init; } = -1;

    /// <summary>Share of the opportunities that are kept.</summary>
    public float AdProbability { get; init; } = 1;

    /// <summary>Each opportunity is drawn by itself; else so many in each ten.</summary>
    public bool SimpleIgnore { get; init; } = true;

    /// <summary>Below 1 the skips come late in the ten, above 1 early.</summary>
    public float Coef { get; init; } = 1;

    public int Tries { get; set; }
    public int Blocks { get; set; }
}
