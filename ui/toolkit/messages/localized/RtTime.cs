namespace Ostrel.NoctovaPro.UI.CompositeDateMessage.Localized;

/// <summary>A time in a sentence.</summary>
public sealed class RtTime(string? localizedString, ICompositeMessage timeText)
    : LocalizedMessage(localizedString, ("%{RT_TIME}", timeText));
