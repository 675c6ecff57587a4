using System.Numerics;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>How high objects stand, over daylight and night.</summary>
public sealed class GraphProviderAltitude : GraphProviderBase
{
    private const double Twilight = -6, ScanStep = 0.02;
    private const int Horizon = 2;
    private const float DayLineWidth = 12;

    private readonly List<GraphDayItem> _days = [];
    private readonly Queue<GraphDayItem> _daysPool = new();
    private float _lineWidth;

    public GraphProviderAltitude() => EventLabelMinGap = 8;

    // From the template.
    public Template DayTemplate { get; set; } = null!;
    public string XAxisColorTag { get; set; } = "GraphHorizonColor";

    /// <summary>Lines at midnight are wider.</summary>
    public bool IsDaysHighlighted { get; set; }

    /// <summary>Towards both edges, not towards the labels at the left.</summary>
    public bool IsLinesFadingEqual { get; set; }

    /// <summary>Daylight and twilight, from the left.</summary>
    public IReadOnlyList<GraphDayItem> Days => _days;

    protected override GraphGridPeriod GraphGridPeriodType => GraphGridPeriod.Day;

    public override void CreateHorizontalGrid(Control parent, double centerJd)
    {
        base.CreateHorizontalGrid(parent, centerJd);
        if (HorizontalGridItems.Count > 0)
            _lineWidth = HorizontalGridItems[0].Line.DesignSize.X;
        HighlightDays();
    }

    public override void UpdateHorizontalItems(Control parent, double centerJd)
    {
        base.UpdateHorizontalItems(parent, centerJd);
        HighlightDays();
    }

    public override void CreateVerticalGrid(Control parent, double centerJd)
    {
        base.CreateVerticalGrid(parent, centerJd);
        var horizon = VerticalGridItems[Horizon];
        horizon.Line.ColorTag = XAxisColorTag;
        UIUtils.ChangeStyleRecursively(horizon.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    public override void CreateEvents(Control parent, double centerJd, double fromJd, double toJd)
    {
        base.CreateEvents(parent, centerJd, fromJd, toJd);
        CreateDays(parent, centerJd, CalcDaysGradientPoints(fromJd, toJd));
    }

    public override void UpdateEvents(Control parent, double centerJd)
    {
        base.UpdateEvents(parent, centerJd);
        foreach (var day in _days)
            PlaceDay(day, parent, centerJd);
    }

    public override void ReleaseResources()
    {
        base.ReleaseResources();
        foreach (var day in _days.Concat(_daysPool))
            day.SceneObject.Destroy();
        _days.Clear();
        _daysPool.Clear();
    }

    protected override GraphObjectBase GetGraphObject(SkyObject skyObject, INavigator navigator, Vector2 graphSize, double length) =>
        new GraphObjectAltitude(skyObject, navigator, graphSize, TrajectoryCenterJd, length);

    protected override List<(double Jd, NotificationType Type)[]>? GetEventTimes(double fromJd, double toJd) =>
        EventItemInfoProvider!.EventsTimes(fromJd, toJd);

    protected override void CreateEventItems(Control parent, double centerJd,
        List<(double Jd, NotificationType Type)[]> eventsTimes, List<(double Jd, bool IsShown, float Left, float Right)> oldItems)
    {
        foreach (var group in eventsTimes)
        {
            var marks = new List<EventTimeItem?>(group.Length);
            foreach (var (jd, type) in group)
                marks.Add(CreateAndAddEventTimeItem(parent, centerJd, Same(jd, oldItems), type));
            EventItemInfoProvider!.PlaceItems(EventTimeItems, EventTimeItemsPool, marks, EventLabelMinGap);
        }
    }

    protected override string? FormatVerticalLabel(int index) => index switch { 0 => FormatUtils.Minus + "90°", VerticalItemCount - 1 => "90°", _ => null };

    protected override float LineAlphaFunc(float x, Vector2 size) =>
        IsLinesFadingEqual && VerticalGridItems.Count > 0
            ? Math.Clamp((size.X - x) / FadeWidth, 0, 1) * Math.Clamp(x / FadeWidth, 0, 1)
            : base.LineAlphaFunc(x, size);

    private void HighlightDays()
    {
        if (!IsDaysHighlighted)
            return;
        foreach (var item in HorizontalGridItems)
        {
            var date = new AstroDate(item.Jd, Zone);
            item.Line.DesignSize = item.Line.DesignSize with { X = (date.Hour, date.Minute) == (0, 0) ? DayLineWidth : _lineWidth };
        }
    }

    /// <summary>
    /// Where the Sun passes the horizon or the end of twilight, and where it turns between the two: there is light in a night without darkness.
    /// </summary>
    private List<(double Jd, double Altitude)> CalcDaysGradientPoints(double fromJd, double toJd)
    {
        var points = new List<(double Jd, double Altitude)>();
        if (MainTrajectoryObject is not { } main || Objects.Sun is not { } sun)
            return points;
        double Altitude(double jd, INavigator navigator) => sun.GetAltitude(jd, navigator);

        var navigator = main.Navigator;
        points.AddRange([(fromJd, Altitude(fromJd, navigator)), (toJd, Altitude(toJd, navigator))]);

        // The day ends with the Sun's upper rim, twilight goes by its middle.
        foreach (var (border, altitude) in new (double, VisualAltitudeDelegate)[] { (0, sun.GetCorrectedAltitude), (Twilight, Altitude) })
        {
            for (var jd = fromJd; jd < toJd; jd += SkyObjectCalculator.DT)
            {
                jd = SkyObjectCalculator.NextCrossZeroTime(navigator, (at, from) => altitude(at, from) - border, jd, toJd, false);
                if (jd <= 0)
                    break;
                points.Add((jd, border));
            }
        }
        var (before, here) = (Altitude(fromJd, navigator), Altitude(fromJd + ScanStep, navigator));
        for (var jd = fromJd + ScanStep; jd < toJd - ScanStep; jd += ScanStep)
        {
            var after = Altitude(jd + ScanStep, navigator);
            var side = here >= before && here > after ? 1 : here <= before && here < after ? -1 : 0;
            if (side != 0 && here is > Twilight - 1 and < 1)
            {
                var turn = SkyObjectCalculator.GetCulminationTime(navigator, Altitude, jd - ScanStep, jd + ScanStep, side);
                if (Altitude(turn, navigator) is > Twilight and < 0 and var height)
                    points.Add((turn, height));
            }
            (before, here) = (here, after);
        }
        points.Sort((a, b) => a.Jd.CompareTo(b.Jd));
        return points;
    }

    private void CreateDays(Control parent, double centerJd, List<(double Jd, double Altitude)> points)
    {
        foreach (var day in _days)
        {
            day.SceneObject.Active = false;
            _daysPool.Enqueue(day);
        }
        _days.Clear();
        for (var i = 1; i < points.Count; i++)
        {
            if (points[i - 1].Altitude <= Twilight && points[i].Altitude <= Twilight)
                continue;
            if (!_daysPool.TryDequeue(out var day))
                day = Make<GraphDayItem>(DayTemplate, parent);
            day.SceneObject.Active = true;
            (day.Point0, day.Point1) = (points[i - 1], points[i]);
            _days.Add(day);
            PlaceDay(day, parent, centerJd);
        }
    }

    // Only as far as the graph reaches: nothing cuts off the rest.
    private void PlaceDay(GraphDayItem day, Control parent, double centerJd)
    {
        var half = TrajectoryPeriod / 2;
        var (length, from, to) = (day.Point1.Jd - day.Point0.Jd, Math.Max(day.Point0.Jd, centerJd - half), Math.Min(day.Point1.Jd, centerJd + half));
        var width = to > from ? (float)((to - from) * PointsPerJd(parent.Size(true))) : 0;
        day.Alpha = width > 0 ? 1 : 0;
        (day.BorderMin, day.DesignSize) = (day.BorderMin with { X = Place(parent, from, centerJd) }, day.DesignSize with { X = width });
        day.SetLight(Light(from), Light(to));

        float Light(double jd)
        {
            var share = length > 0 ? (jd - day.Point0.Jd) / length : 0;
            return (float)double.Lerp(Shine(day.Point0.Altitude), Shine(day.Point1.Altitude), share);
        }
    }

    private static double Shine(double altitude) => Math.Clamp((altitude - Twilight) / -Twilight, 0, 1);
}
