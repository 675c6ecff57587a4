namespace Ostrel.Service.Ads;

/// <summary>How a program wants its ads shown.</summary>
public sealed class InterstitialsSettings
{
    /// <summary>Asked at each opportunity.</summary>
    public Func<bool> IsSupported { get; init; } = static () => false;

    /// <summary>Around an ad that waits for its <see cref="Caller"/>.</summary>
    public Action? OnBeforeAdShow { get; init; }
    public Action? OnAfterAdShow { get; init; }
    public float TimeoutBeforeAd { get; init; } = 1;
    public float TimeoutAfterAd { get; init; }

    /// <summary>Runs the show over several frames.</summary>
    public Component? Caller { get; init; }

    /// <summary>Offers an ad on a panel first: controller, moment, place.</summary>
    public Action<InterstitialsController, string, string>? OpenAdPanel { get; init; }
}
