namespace Ostrel.NoctovaPro.UI.CompositeDateMessage.Localized;

/// <summary>From one day to another.</summary>
public sealed class RtDateDate(string? localizedString, ICompositeMessage dateText1, ICompositeMessage dateText2)
    : LocalizedMessage(localizedString, ("%{RT_DATE1}", dateText1), ("%{RT_DATE2}", dateText2));
