using Ostrel.Sky.Calendar;

namespace Ostrel.NoctovaPro;

/// <summary>A day with its Moon above the number.</summary>
public sealed class MoonCalendarCell : CalendarCell
{
    private const float MoonShare = 40 / 90f, Top = 12 / 90f, NumberHeight = 20, LeastGap = 1;

    public MoonPhaseControl _moonPhaseControl { get; set; } = null!;

    public void Init(MoonInfo moonInfo)
    {
        _moonPhaseControl.UpdateState(moonInfo.PhaseAngle, moonInfo.Angle);
        SetReady();
    }

    protected override void Place()
    {
        // Disc and number stand in the middle together, six points apart where there is room.
        var side = EvenSize((DesignSize.Y * MoonShare) - 0.5f);
        var top = WholePixel(DesignSize.Y * Top);
        var gap = Math.Max(LeastGap, WholePixel(DesignSize.Y * (6 / 90f)));
        (_moonPhaseControl.DesignSize, _moonPhaseControl.BorderMax) = (new(side), new(0, top));
        PlaceNumber(top + side + gap, NumberHeight);
    }
}
