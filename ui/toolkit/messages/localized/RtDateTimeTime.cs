namespace Ostrel.NoctovaPro.UI.CompositeDateMessage.Localized;

/// <summary>A date with a span of times.</summary>
public sealed class RtDateTimeTime(string? localizedString, ICompositeMessage dateText, ICompositeMessage timeText1, ICompositeMessage timeText2)
    : LocalizedMessage(localizedString, ("%{RT_TIME1}", timeText1), ("%{RT_TIME2}", timeText2), ("%{RT_DATE}", dateText));
