using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using VisibilityInfo = Ostrel.Sky.Calendar.VisibilityInfo;

namespace Ostrel.NoctovaPro;

/// <summary>The 24 hours as rings round the number, midnight at the top.</summary>
public sealed class VisibilityCalendarCell_CircleChart : VisibilityCalendarCell
{
    // Of the cell's height.
    private const float SizeShare = 0.85f;

    public CircleChart _chart { get; set; } = null!;

    protected override void Show(VisibilityInfo visibilityInfo, SkyParams skyParams) =>
        _chart.Show(CalendarInfoBlockHelper.CreateCharts(visibilityInfo, new(skyParams), CalendarInfoBlockHelper.CircleClamp));

    protected override void Place() => _chart.DesignSize = new(EvenSize(DesignSize.Y * SizeShare));
}
