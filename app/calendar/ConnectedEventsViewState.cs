using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Whose events are listed.</summary>
public sealed class ConnectedEventsViewState : ViewPanelState<ConnectedEventsView>, IMonthState
{
    private readonly bool _beganNow;
    private double? _from;

    public ConnectedEventsViewState(IInfoViewProvider infoViewProvider, (SkyParams, bool Now) skyParams, NavigationSource source)
        : base(source, skyParams) => (InfoViewProvider, _beganNow) = (infoViewProvider, skyParams.Now);

    public ConnectedEventsViewState(INewsInfoProvider newsInfoProvider, SkyParams skyParams, NavigationSource source)
        : base(source, (skyParams, false)) => InfoViewProvider = newsInfoProvider;

    /// <summary>Of an object or of an article.</summary>
    public IInfoViewProvider InfoViewProvider { get; }

    /// <summary>
    /// From this Julian date on events are listed, whichever day has been chosen since: from the moment of the card that led here, or from the present on
    /// where it followed that.
    /// </summary>
    internal double From => _beganNow ? TimeProvider!.NowJd : _from ??= CurrentJd;
    public (int Year, int Month)? ShownMonth { get; set; }

    protected override string Icon => "list";
}
