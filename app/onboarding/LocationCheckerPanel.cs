/*
 * Hosts one IntroPageLocation and closes itself on either of two signals: the page reports
 * PagePassed, or the provider already knows a location. EndWhenKnown looks at the provider when
 * the panel opens, gets its state or resumes from a pause.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Asks only for the place: for a later start that knows none. It goes as soon as there is one.</summary>
public sealed class LocationCheckerPanel : Panel, INavigationPanel
{
    private ILocationProvider? _locationProvider;

    /// <summary>From the template.</summary>
    public IntroPageLocation PageLocation { get; set; } = null!;

    public Control RootControl => this;
    public override string PanelTag => "location_checker";
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready)
    {
        EndWhenKnown();
        ready();
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Without the core this stays null, and then only PagePassed can close the panel.
        _locationProvider = ServiceInitializer.Instance<ISkyCore>()?.LocationProvider;
        PageLocation.PagePassed += End;
    }

    protected override void OnDestroy()
    {
        PageLocation.PagePassed -= End;
        base.OnDestroy();
    }

    protected override void WillOpen()
    {
        base.WillOpen();
        EndWhenKnown();
    }

    protected override void OnPause(bool paused)
    {
        // The provider may have got its place during the pause, so it is asked again.
        if (!paused)
            EndWhenKnown();
    }

    private void EndWhenKnown()
    {
        if (_locationProvider is { LocationIsDetermined: true })
            End();
    }

    private void End() => Closing.Of(this);
}
