using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>A day with a bar for each meteor shower, in the same lane as on its neighbours. The first and the last day have half a bar.</summary>
public sealed class MeteorsCalendarCell : CalendarCell
{
    private const float NumberHeight = 20, Margin = 4, Thickest = 4;

    /// <summary>By lane, from above.</summary>
    public Control[] _meteorShowers { get; set; } = [];

    /// <summary>A mark on the bar of the day with the most meteors.</summary>
    public Control[] _meteorPeaks { get; set; } = [];

    public void Init(IReadOnlyList<SortedEvent> meteors, SkyParams param)
    {
        var day = LocalDay.Of(param);
        foreach (var (meteor, lane) in meteors)
        {
            if (lane < 0 || lane >= _meteorShowers.Length)
                continue;
            if (meteor.Type == CalendarEventType.MeteorShowerPeak)
            {
                _meteorPeaks[lane].SceneObject.Active = true;
                continue;
            }

            _meteorShowers[lane].SceneObject.Active = true;
            _meteorShowers[lane].Anchor[0] = LocalDay.Of(meteor.StartDate, param.TimeZone) == day ? MAX_SIDE
                : LocalDay.Of(meteor.EndDate, param.TimeZone) == day ? MIN_SIDE : BOTH_SIDE;
        }

        SetReady();
    }

    public override void ResetCell()
    {
        base.ResetCell();
        foreach (var mark in _meteorPeaks)
            mark.SceneObject.Active = false;
        foreach (var bar in _meteorShowers)
            bar.SceneObject.Active = false;
    }

    protected override void Place()
    {
        PlaceNumber(Margin, NumberHeight);
        var top = Margin + NumberHeight;
        var lane = (DesignSize.Y - top - Margin) / _meteorShowers.Length;
        var thick = Math.Max(2, Math.Min(Thickest, MathF.Floor(lane - 1)));
        for (var i = 0; i < _meteorShowers.Length; i++)
        {
            var place = WholePixel(top + (i * lane));
            (_meteorShowers[i].DesignSize, _meteorShowers[i].BorderMax) = (new(EvenSize((DesignSize.X / 2) - 0.5f), thick), new(0, place));
            (_meteorPeaks[i].DesignSize, _meteorPeaks[i].BorderMax) = (new(2 * thick), new(0, place - (thick / 2)));
        }
    }
}
