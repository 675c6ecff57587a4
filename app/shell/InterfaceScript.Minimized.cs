using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Meanwhile the sky may go to another place and moment: a panel that comes up from the lower edge follows.
public sealed partial class InterfaceScript
{
    // Where the sky was seen from when the panel on top became a strip.
    private (Location? Place, AstronomyTimeZoneInfo? Zone) _placeOfStrip;

    // What the sky's clock told when the strip had led it there, and has told since unless somebody moved it.
    private (bool IsNow, double Jd)? _momentOfStrip;

    private static (Location?, AstronomyTimeZoneInfo?) PlaceNow =>
        ServiceInitializer.Instance<ISkyCore>()?.LocationProvider is { } place ? (place.CurrentLocation, place.TimeZone) : default;

    /// <summary>While the sky follows the present, that is all there is to say.</summary>
    private static (bool IsNow, double Jd)? MomentNow =>
        ServiceInitializer.Instance<ISkyCore>()?.TimeProvider is { } clock ? (clock.Now, clock.Now ? 0 : clock.Jd) : null;

    private void OnMinimizationFinished(NavigationManager sender, INavigationPanel panel)
    {
        (_placeOfStrip, _momentOfStrip) = (PlaceNow, null);

        // Whoever made room for the sky leads it to a moment now.
        Dispatcher.Add(() => _momentOfStrip = MomentNow);
        if (panel is ObjectInfoCard or EventInfoCard && ShowServerAlert(panel))
            return;
        OfferAdAfterMinimizing();
        ContinueSensorView();
    }

    private void OnMaximizationStarted(NavigationManager sender, INavigationPanel panel)
    {
        var state = sender.StateOf(panel);
        var isSkyElsewhen = _momentOfStrip != MomentNow;
        if (isSkyElsewhen)
            BringCardsAlong(sender);
        if ((_placeOfStrip != PlaceNow && state is IViewState) || (isSkyElsewhen && state is ObjectInfoCardState)
            || state is SearchPanelState or VisibleTonightViewState { IsSkyOther: true })
            sender.RenewTopPanel();

        // It has lived on behind its picture.
        AnimationScenarioHelper.GetMinimizedPanelPlaceholder(Strip)?.RenewPicture();
        PhotoAnimations.StopPreviewAnimation();
        _needRestoreOrvid = _orvidSwitcher is { On: true };
        PutRealityAside();
        EndSensorView();
    }

    /// <summary>Cards of objects tell of the moment to which the user has moved the sky. An event keeps its own.</summary>
    private static void BringCardsAlong(NavigationManager navigation)
    {
        if (ServiceInitializer.Instance<ISkyCore>()?.TimeProvider is not { } clock)
            return;
        foreach (var card in navigation.OpenedStack.OfType<ObjectInfoCardState>())
            card.SetTime(clock.Jd, clock.Now);
    }

    private void OnMaximizationFinished(NavigationManager sender, INavigationPanel panel) => LeadKeyboardBack(panel.RootControl);
}
