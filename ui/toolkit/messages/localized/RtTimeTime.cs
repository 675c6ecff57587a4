namespace Ostrel.NoctovaPro.UI.CompositeDateMessage.Localized;

/// <summary>From one time to another.</summary>
public sealed class RtTimeTime(string? localizedString, ICompositeMessage timeText1, ICompositeMessage timeText2)
    : LocalizedMessage(localizedString, ("%{RT_TIME1}", timeText1), ("%{RT_TIME2}", timeText2));
