using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Whose events are listed.</summary>
public sealed class ConnectedEventsViewState : ViewPanelState<ConnectedEventsView>, IMonthState
{
    public ConnectedEventsViewState(IInfoViewProvider infoViewProvider, (SkyParams, bool Now) skyParams, NavigationSource source)
        : base(source, skyParams) => InfoViewProvider = infoViewProvider;

    public ConnectedEventsViewState(INewsInfoProvider newsInfoProvider, SkyParams skyParams, NavigationSource source)
        : base(source, (skyParams, false)) => InfoViewProvider = newsInfoProvider;

    /// <summary>Of an object or of an article.</summary>
    public IInfoViewProvider InfoViewProvider { get; }

    /// <summary>From this Julian date on events are listed, whichever day has been chosen since; null before the view has shown them.</summary>
    internal double? From { get; set; }
    public (int Year, int Month)? ShownMonth { get; set; }

    protected override string Icon => "list";
}
