namespace Ostrel.NoctovaPro.UI.CompositeDateMessage.Localized;

/// <summary>A date in a sentence.</summary>
public sealed class RtDate(string? localizedString, ICompositeMessage composite)
    : LocalizedMessage(localizedString, ("%{RT_DATE}", composite));
