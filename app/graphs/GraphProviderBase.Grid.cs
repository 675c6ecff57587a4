using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Lines at even hours, days or months of the local calendar, and five lines for values.
public abstract partial class GraphProviderBase
{
    protected const float FadeWidth = 50;
    protected const int HoursInDay = 24;
    private const int MinutesInHour = 60, MonthsInYear = 12;

    private readonly List<GraphGridItem> _horizontalGridItems = [];
    private readonly List<GraphGridItem> _verticalGridItems = [];

    /// <summary>Between two lines: minutes or hours of a day, days of a month, months of a year.</summary>
    public double HorizontalGridItemPeriod { get; protected set; }

    /// <summary>Lines whose number in the calendar is a multiple of it have a label.</summary>
    public double HorizontalGridLabelPeriod { get; protected set; }
    public double HorizontalGridUpdatePeriod { get; protected set; } = 1;

    protected IReadOnlyList<GraphGridItem> HorizontalGridItems => _horizontalGridItems;
    protected IReadOnlyList<GraphGridItem> VerticalGridItems => _verticalGridItems;

    protected virtual GraphGridPeriod GraphGridPeriodType
    {
        get
        {
            if (MainTrajectoryObject is not { } main)
            {
                Log.Error($"{GetType().Name}: MainTrajectoryObject is null!");
                return GraphGridPeriod.ThreeYears;
            }
            var period = main.TrajectoryPeriod(TrajectoryCenterJd);
            if (period > (int)GraphGridPeriod.ThreeYears)
                Log.Error($"unknow period: {period}");
            return period <= (int)GraphGridPeriod.Day ? GraphGridPeriod.Day : period <= (int)GraphGridPeriod.Month ? GraphGridPeriod.Month
                : period <= (int)GraphGridPeriod.Year ? GraphGridPeriod.Year : GraphGridPeriod.ThreeYears;
        }
    }

    // A satellite flies round in the time between two lines of any other graph.
    private bool IsFast => MainTrajectoryObject?.SkyObject is Satellite or SatelliteGroup;

    /// <summary>The next line in a direction. From a moment between two lines it is the second one.</summary>
    public double GetNextHorizontalItemJd(double prevJd, AstronomyTimeZoneInfo timeZone, int direction)
    {
        var date = new AstroDate(prevJd, timeZone);
        var period = (int)HorizontalGridItemPeriod;
        switch (GraphGridPeriodType)
        {
            case GraphGridPeriod.Day:
                var unitsInHour = IsFast ? MinutesInHour : 1;
                var unit = Step((date.Hour * unitsInHour) + (IsFast ? date.Minute : 0));
                var (days, ofDay) = Split(unit, HoursInDay * unitsInHour);
                var day = date.Date.AddDays(days);
                return new AstroDate(day.Year, day.Month, day.Day, ofDay / unitsInHour, ofDay % unitsInHour, 0, timeZone).Jd;
            case GraphGridPeriod.Month:
                return date.Date.AddDays(Step(date.DayOfYear) - date.DayOfYear).Date.Jd;
            default:
                var (years, month) = Split(Step(date.Month - 1), MonthsInYear);
                return new AstroDate(date.Year + years, month + 1, 1, timeZone).Jd;
        }

        // By the clock on the wall: on days of 23 or 25 hours no line is left out.
        int Step(int number)
        {
            var rest = number % period;
            return number + (rest == 0 ? 0 : direction > 0 ? period - rest : -rest) + (period * direction);
        }

        static (int Whole, int Left) Split(int number, int length) => ((int)Math.Floor((double)number / length), ((number % length) + length) % length);
    }

    public virtual void CreateHorizontalGrid(Control parent, double centerJd)
    {
        Release(_horizontalGridItems);
        var (period, width) = (TrajectoryPeriod, parent.Size(true).X);
        var jd = GetNextHorizontalItemJd(centerJd - (period / 2), Zone, -1);
        var count = (int)(((period / 2) + centerJd - jd) / HorizontalGridUpdatePeriod) + 2;
        for (var i = 0; i < count; i++)
        {
            var line = Make<GraphGridItem>(HorizontalItemTemplate, parent);
            jd = GetNextHorizontalItemJd(jd, Zone, 1);
            line.BorderMin = line.BorderMin with { X = (float)((width * 0.5f) + (width / period * (jd - centerJd))) };
            line.Jd = jd;
            _horizontalGridItems.Add(line);
        }
        UpdateHorizontalLabels(centerJd);
    }

    public virtual void UpdateHorizontalItems(Control parent, double centerJd)
    {
        var (period, width, shift) = (TrajectoryPeriod, parent.Size(true).X, Math.Abs(parent.BorderMin.X));
        var jd = GetNextHorizontalItemJd(centerJd - (period / 2), Zone, -1);
        foreach (var line in _horizontalGridItems)
        {
            jd = GetNextHorizontalItemJd(jd, Zone, 1);
            var left = (float)((width * 0.5f) + (width / period * (jd - centerJd)));
            (line.BorderMin, line.Jd) = (line.BorderMin with { X = left }, jd);
            var half = line.Label.RealTextWidth / 2;
            line.Label.Alpha = IsHidingBorderText && (left - half - shift <= 0 || width <= left + half + shift) ? 0 : 1;
        }
        UpdateHorizontalLabels(centerJd);
    }

    public virtual void CreateVerticalGrid(Control parent, double centerJd)
    {
        Release(_verticalGridItems);
        var (height, (below, above)) = (parent.Size(true).Y, (FullBottomTopOffsets.X, FullBottomTopOffsets.Y));
        for (var i = 0; i < VerticalItemCount; i++)
        {
            var line = Make<GraphGridItem>(VerticalItemTemplate, parent);
            line.BorderMin = line.BorderMin with { Y = ((height - below - above) * i / (VerticalItemCount - 1)) + below };
            line.Label.DesignSize = line.Label.DesignSize with { X = VerticalLabelWidth };
            _verticalGridItems.Add(line);
        }
        UpdateVerticalLabels();
    }

    public virtual void UpdateVerticalItems(double centerJd) { }

    public virtual void UpdateGridItemsAlpha(Control parent)
    {
        var size = parent.Size(true);
        foreach (var line in _horizontalGridItems)
            line.Alpha = LineAlphaFunc(line.BorderMin.X + parent.BorderMin.X, size);
        foreach (var mark in _eventTimeItems)
            if (mark.SceneObject.Active)
                mark.Alpha = LineAlphaFunc(mark.BorderMin.X + parent.BorderMin.X, size);
        for (var i = 0; i < _linePoints.Count; i++)
            _linePoints[i].Alpha = _trajectories[i].Alpha;
    }

    /// <summary>Lines fade towards the right edge and towards the labels at the left.</summary>
    protected virtual float LineAlphaFunc(float x, Vector2 size)
    {
        if (_verticalGridItems.Count == 0)
            return 0;
        var label = _verticalGridItems[0].Label;
        return Math.Clamp((size.X - x) / FadeWidth, 0, 1) * Math.Clamp((x - label.BorderMin.X - label.DesignSize.X) / FadeWidth, 0, 1);
    }

    /// <summary>Null for none.</summary>
    /// <param name="index">0 is the lowest line.</param>
    protected abstract string? FormatVerticalLabel(int index);

    protected virtual void SetScale()
    {
        (HorizontalGridItemPeriod, HorizontalGridLabelPeriod, HorizontalGridUpdatePeriod) = GraphGridPeriodType switch
        {
            GraphGridPeriod.Day when IsFast => (15, 30, 1 / 96.0),
            GraphGridPeriod.Day => (2, 6, 1 / 12.0),
            GraphGridPeriod.Month => (1, 7, 0.5),
            GraphGridPeriod.Year => (1, 2, 15),
            _ => (2, 4, 30),
        };
    }

    protected bool IsActiveLabel(double jd, AstronomyTimeZoneInfo timeZone)
    {
        var (date, period) = (new AstroDate(jd, timeZone), (int)HorizontalGridLabelPeriod);
        return GraphGridPeriodType switch
        {
            GraphGridPeriod.Day => (IsFast ? date.Minute : date.Hour) % period == 0,
            GraphGridPeriod.Month => date.DayOfYear % period == 0,
            _ => (date.Month - 1) % period == 0,
        };
    }

    protected virtual string FormatHorizontalLabel(double jd, AstronomyTimeZoneInfo timeZone)
    {
        var date = new AstroDate(jd, timeZone);
        return GraphGridPeriodType switch
        {
            GraphGridPeriod.Month => AstroDateFormatter.FormatDate(date, DateTimeFormatterStyle.Medium),
            GraphGridPeriod.Year or GraphGridPeriod.ThreeYears =>
                date.Month == 1 ? DateTimeFormatter.FormatYear(date.Year) : DateTimeFormatter.FormatMonthName(date.Month, false),
            _ when (date.Hour, date.Minute) == (0, 0) => AstroDateFormatter.FormatMonthDay(date, DateTimeFormatterStyle.Medium),
            _ => IsFast ? AstroDateFormatter.FormatTime(date, DateTimeFormatterStyle.Short) : AstroDateFormatter.FormatHour(date),
        };
    }

    protected void UpdateVerticalLabels()
    {
        for (var i = 0; i < _verticalGridItems.Count; i++)
        {
            var (text, label) = (FormatVerticalLabel(i), _verticalGridItems[i].Label);
            label.Text = text ?? "";
            label.SceneObject.Active = !string.IsNullOrEmpty(text);

            // Above the highest line stand the hours of the marks.
            var fromLine = Math.Max(label.BorderMin.Y, label.BorderMax.Y);
            var (below, above) = i == _verticalGridItems.Count - 1 ? (0f, fromLine) : (fromLine, 0f);
            (label.BorderMin, label.BorderMax) = (label.BorderMin with { Y = below }, label.BorderMax with { Y = above });
        }
    }

    protected virtual void UpdateHorizontalLabels(double centerJd)
    {
        foreach (var line in _horizontalGridItems)
        {
            var isActive = IsActiveLabel(line.Jd, Zone);
            line.Label.SceneObject.Active = isActive;
            if (isActive)
                line.Label.Text = FormatHorizontalLabel(line.Jd, Zone);
        }
    }

    private static void Release(List<GraphGridItem> lines)
    {
        foreach (var line in lines)
            line.SceneObject.Destroy();
        lines.Clear();
    }

    private void ReleaseGrids()
    {
        Release(_horizontalGridItems);
        Release(_verticalGridItems);
    }
}
