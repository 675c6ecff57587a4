using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// The first start: without a place there is no sky to show.
public sealed partial class InterfaceScript
{
    /// <summary>Asks whether the user agrees to the terms, until they have. Whoever refuses can't go on.</summary>
    public static void AgreePolicy()
    {
        if (ServiceInitializer.Instance<IPolicySettings>()?.AgreePolicy is not { Value: false } agreed)
            return;
        ServiceInitializer.Instance<IPolicyAlertController>()?.PrivacyPolicyAlert(hasAgreed =>
        {
            if (hasAgreed)
                agreed.Value = true;
            else
                Engine.Quit();
        });
    }

    /// <summary>False for whoever has a place: there is nothing to ask.</summary>
    private bool AskNewcomer()
    {
        var showIntro = ServiceInitializer.Instance<IIntroSettings>()?.ShowIntro;
        if (_isPlaceKnown)
        {
            if (showIntro is { Value: true })
                showIntro.Value = false;
            return false;
        }

        _navigation?.Open(showIntro is { Value: true } ? new IntroPanelState() : new LocationCheckerState());
        return true;
    }

    /// <summary>The first view was that of another place, and the time may have been played with.</summary>
    private static void BeginUnderOwnSky()
    {
        ServiceInitializer.Instance<ISkyCore>()?.TimeProvider.Now = true;
        new InitialCoordinatesHelper().SetInitialCoordinates();
    }
}
