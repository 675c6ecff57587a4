/*
 * Draws a day's 24 hours as rows of bars under its number, and shares out the cell's height
 * between margins, number and rows.
 */
using Ostrel.Sky;
using VisibilityInfo = Ostrel.Sky.Calendar.VisibilityInfo;

namespace Ostrel.NoctovaPro;

/// <summary>The 24 hours as bars below the number.</summary>
public sealed class VisibilityCalendarCell_LineChart : VisibilityCalendarCell
{
    private const float NumberHeight = 20, Side = 6, Rows = 3, LeastMargin = 3, LowCell = 40;

    public LineChart Chart { get; set; } = null!;

    protected override void Show(VisibilityInfo visibilityInfo, SkyParams skyParams) =>
        Chart.Show(CalendarInfoBlockHelper.CreateCharts(visibilityInfo, new(skyParams), CalendarInfoBlockHelper.ShortLineClamp));

    protected override void Place()
    {
        // Low cells have no room to give away.
        var margin = WholePixel(Math.Max(LeastMargin, (DesignSize.Y - LowCell) * 0.3f));
        var room = DesignSize.Y - (2 * margin) - NumberHeight;
        PlaceNumber(margin, NumberHeight);
        // A height of 90 has margins of 15 and a room of 40: rows are 8 high, and the remaining 16
        // make three spaces of about 5. At 40 the room is 14, and rows are 2 high.
        Chart.RowHeight = Math.Max(2, MathF.Floor(room / (Rows + 2)));
        Chart.RowSpace = Math.Max(1, WholePixel((room - (Rows * Chart.RowHeight)) / Rows));
        (Chart.BorderMin, Chart.BorderMax) = (new(Side, 0), new(Side, margin + NumberHeight + Chart.RowSpace));
    }
}
