using Ostrel.Sky.Calendar;

namespace Ostrel.NoctovaPro;

/// <summary>What the next screen of a kind begins with, as the user chose it in the last one.</summary>
/// <remarks>Panels end soon after they close, and each opening has a state of its own: neither lives long enough for this.</remarks>
public sealed class ScreenChoices
{
    /// <summary>Those of the program; of a lone panel its own.</summary>
    public static ScreenChoices Current => ServiceInitializer.Instance<NavigationManager>()?.Choices ?? new();

    /// <summary>"0" events, "1" Moon, "2" meteor showers, "3" visibility.</summary>
    public string CalendarMode { get; set; } = "0";

    /// <summary>Of the panels with a sorted list, by the class of their state: names as Tonight's.</summary>
    public Dictionary<Type, string> ListOrders { get; } = [];

    /// <summary>"0" type, "1" alphabet, "2" date, "3" magnitude.</summary>
    public string TonightOrder { get; set; } = "0";

    /// <summary>What the list was asked last; none before the first question.</summary>
    public VisibleTonightParams? TonightQuestion { get; set; }
    public DisplayedObjects TonightKinds { get; set; } = new();

    /// <summary>The faintest magnitude of the sky when the list was last opened.</summary>
    public float? TonightSkyMagnitude { get; set; }

    /// <summary>The night that makes way for a choice in the sky: its moment, whether that is the present, and the evening that was chosen.</summary>
    public (double Jd, bool IsNow, LocalDay? ChosenNight)? TonightPutAside { get; set; }
}
