using Ostrel.Sky.Calendar;

namespace Ostrel.NoctovaPro;

/// <summary>A day with its Moon above the number.</summary>
public sealed class MoonCalendarCell : CalendarCell
{
    private const float MoonShare = 40 / 90f, GapShare = 6 / 90f, NumberHeight = 20;

    public MoonPhaseControl _moonPhaseControl { get; set; } = null!;

    public void Init(MoonInfo moonInfo)
    {
        _moonPhaseControl.UpdateState(moonInfo.PhaseAngle, moonInfo.Angle);
        SetReady();
    }

    protected override void Place()
    {
        var side = EvenSize((DesignSize.Y * MoonShare) - 0.5f);
        var gap = WholePixel(DesignSize.Y * GapShare);
        var top = WholePixel((DesignSize.Y - side - gap - NumberHeight) / 2);
        (_moonPhaseControl.DesignSize, _moonPhaseControl.BorderMax) = (new(side), new(0, top));
        PlaceNumber(top + side + gap, NumberHeight);
    }
}
