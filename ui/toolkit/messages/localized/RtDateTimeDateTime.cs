namespace Ostrel.NoctovaPro.UI.CompositeDateMessage.Localized;

/// <summary>From a time of one day to a time of another.</summary>
public sealed class RtDateTimeDateTime(string? localizedString, ICompositeMessage dateText1,
    ICompositeMessage timeText1, ICompositeMessage dateText2, ICompositeMessage timeText2)
    : LocalizedMessage(localizedString, ("%{RT_TIME1}", timeText1), ("%{RT_TIME2}", timeText2), ("%{RT_DATE1}", dateText1), ("%{RT_DATE2}", dateText2));
