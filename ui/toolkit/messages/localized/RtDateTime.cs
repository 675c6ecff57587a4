namespace Ostrel.NoctovaPro.UI.CompositeDateMessage.Localized;

/// <summary>A date with a time.</summary>
public sealed class RtDateTime(string? localizedString, ICompositeMessage dateText, ICompositeMessage timeText)
    : LocalizedMessage(localizedString, ("%{RT_DATE}", dateText), ("%{RT_TIME}", timeText));
