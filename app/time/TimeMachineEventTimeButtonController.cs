using Ostrel.Sky;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

/// <summary>Leads to the beginning of an event. Its icon is that of the event's kind, as it is seen here.</summary>
public class TimeMachineEventTimeButtonController : TimeMachineButtonController
{
    private Sprite? _icon;
    private double _startJd;
    private double _endJd;

    /// <summary>So near to the beginning of a short event there is nowhere to go.</summary>
    public double InactivityLimitInSeconds { get; set; } = 30;

    private double Limit => InactivityLimitInSeconds * Second;

    public void Init(IEventInfoProvider infoProvider, SkyParams place)
    {
        (_startJd, _endJd) = (infoProvider.CurrentEvent.StartDate, infoProvider.CurrentEvent.EndDate);
        _icon = ServiceInitializer.Instance<ElementIcons>()?.EventTypeIconLoader
            .GetMediumTypeIconTemplate(infoProvider.TypeIcon, EventLook.SignAngle(infoProvider.CurrentEvent, place))?.Peek<Sprite>();
        ShowIcon();
    }

    public override void EnableButton(bool value)
    {
        if (Button == null || TimeProvider == null)
            return;
        var jd = TimeProvider.Jd;
        Button.Enabled = Math.Abs(_startJd - _endJd) <= 2 * Limit ? Math.Abs(jd - _startJd) >= Limit : jd < _startJd || jd > _endJd;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ShowIcon();
    }

    protected override void OnButtonClick(Button who)
    {
        base.OnButtonClick(who);
        if (TimeProvider is { } clock && (clock.Jd < _startJd || clock.Jd > _endJd))
            clock.Jd = _startJd;
    }

    private void ShowIcon()
    {
        if (_icon != null)
            Button?.SetTexture(_icon);
    }
}
