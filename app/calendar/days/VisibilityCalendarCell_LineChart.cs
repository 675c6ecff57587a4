using Ostrel.Sky;
using VisibilityInfo = Ostrel.Sky.Calendar.VisibilityInfo;

namespace Ostrel.NoctovaPro;

/// <summary>The 24 hours as bars below the number.</summary>
public sealed class VisibilityCalendarCell_LineChart : VisibilityCalendarCell
{
    private const float NumberHeight = 20, Side = 6, Rows = 3, LeastMargin = 3, LowCell = 40;

    public LineChart _chart { get; set; } = null!;

    protected override void Show(VisibilityInfo visibilityInfo, SkyParams skyParams) =>
        _chart.Show(CalendarInfoBlockHelper.CreateCharts(visibilityInfo, new(skyParams), CalendarInfoBlockHelper.ShortLineClamp));

    protected override void Place()
    {
        // Low cells have no room to give away.
        var margin = WholePixel(Math.Max(LeastMargin, (DesignSize.Y - LowCell) * 0.3f));
        var room = DesignSize.Y - (2 * margin) - NumberHeight;
        PlaceNumber(margin, NumberHeight);
        _chart.rowHeight = Math.Max(2, MathF.Floor(room / (Rows + 2)));
        _chart.rowSpace = Math.Max(1, WholePixel((room - (Rows * _chart.rowHeight)) / Rows));
        (_chart.BorderMin, _chart.BorderMax) = (new(Side, 0), new(Side, margin + NumberHeight + _chart.rowSpace));
    }
}
