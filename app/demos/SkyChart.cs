/*
 * Draws the sky above a place as a round chart with names, compass letters and a table of the day.
 * OnCreate picks stars and bodies, makes the texts and then the dots; OnUpdate redraws when the
 * second or the window size changes, and refills the table when the day or the place has changed.
 * Point turns a direction into a spot on the disc for stars and bodies alike. MakeDots and Draw
 * must keep the same order of stars, bodies and ring, because a dot's number joins its colour to
 * its place.
 */
using System.Globalization;
using System.Numerics;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>Zenith in the middle, north on top, east on the left, as one sees it lying on one's back. Renewed once a second.</summary>
public sealed class SkyChart : Component
{
    private const float FaintestMagnitude = 5.2f, Margin = 36, TableWidth = 450, TableHeight = 280;
    private const int RingSteps = 180;

    private static readonly int[] _bodyIds = [0, 31, 1, 2, 4, 5, 6, 7, 8];
    private static readonly string[] _headings = ["", "Rises", "Highest", "Sets", "Magnitude", "Lit"];
    /// <summary>
    /// Offsets in pixels from the left edge of the table. _headings, _columns and the rows made in
    /// FillTable need the same length, as one index runs through them.
    /// </summary>
    private static readonly float[] _columns = [0, 95, 165, 235, 305, 395];

    private readonly TextMesh[] _table = new TextMesh[_headings.Length];
    private readonly List<(SolarObject Body, TextMesh Name)> _bodies = [];
    private readonly TextMesh[] _sides = new TextMesh[4];
    private Star[] _stars = [];
    private IObjects _objects = null!;
    private Navigator _navigator = null!;
    private TextMesh _title = null!;
    private Dots _dots = null!;
    private (long Second, Vector2 Size) _shown;
    private double _day;

    /// <summary>
    /// OnCreate uses Time and Place, so both must be set before it runs; Camera is first needed by
    /// OnUpdate or a reader of Center.
    /// </summary>
    public Sky.TimeProvider Time { get; set; } = null!;
    public LocationProvider Place { get; set; } = null!;

    /// <summary>Sees the chart, a unit a pixel, in a part of the window.</summary>
    public Camera Camera { get; set; } = null!;

    /// <summary>The moment of the chart. Setting it leaves the present.</summary>
    public double Jd
    {
        get => Time.Jd;
        set => Time.Jd = value;
    }

    /// <summary>Pixels from the middle of the window.</summary>
    public Vector2 Center => Middle + (IsTall ? new(0, Margin + Radius - (Size.Y / 2)) : new(Margin + Radius - (Size.X / 2), 0));
    /// <summary>
    /// Half of what the table leaves free, less the margin: in a window of 1000 by 700, min(700,
    /// 1000 - 450) / 2 - 36 = 239. It doesn't go below 50.
    /// </summary>
    public float Radius => Math.Max(50, ((IsTall ? Math.Min(Size.X, Size.Y - TableHeight) : Math.Min(Size.Y, Size.X - TableWidth)) / 2) - Margin);

    private Vector2 Middle => new(Camera.SceneObject.Position.X, Camera.SceneObject.Position.Y);
    private Vector2 Size => new(Camera.PixelWidth, Camera.PixelHeight);

    // The table has no room beside the disc then, and stands above it.
    private bool IsTall => Size.Y > Size.X;

    // The chart sets them where no sky runs.
    protected override void OnDestroy() => (SkyCoreBase.GetNavigator, SkyCoreBase.GetSimulateLightSpeed) = (null, null);

    protected override void OnCreate()
    {
        Time.Init(new TimeManager(), () => Place.TimeZone);
        _objects = ServiceInitializer.Instance<IObjects>() ?? new Objects();
        _objects.Initialize();
        var observer = new Observer(_objects.Earth!, Place.CurrentLocation);
        // Rising and setting depend on the place, so _day goes back to 0 and the next redraw fills
        // the table again.
        Place.CurrentLocationChanged += location => (observer.CurrentLocation, _day) = (location, 0);
        _navigator = new Navigator(observer);
        SkyCoreBase.GetNavigator ??= () => _navigator;
        SkyCoreBase.GetSimulateLightSpeed ??= static () => true;

        _stars = [.. _objects.SkyObjects<Star>(SkyObjectType.Star).Where(star => star.Magnitude < FaintestMagnitude)];
        var names = new SkyObjectsInfoProvider();
        foreach (var id in _bodyIds)
            if (_objects.SkyObject<SolarObject>(SkyObjectType.Planet, id) is { } body)
                _bodies.Add((body, Write(names.GetTitle(body) ?? "", 13, new(1, 0.85f, 0.5f))));
        for (var i = 0; i < _sides.Length; i++)
            _sides[i] = Write("NESW"[i].ToString(), 16, new(0.6f, 0.7f, 0.9f), Anchor.MiddleCenter);
        for (var i = 0; i < _table.Length; i++)
            _table[i] = Write("", 13, new(0.8f, 0.87f, 1));
        _title = Write("", 18, new(1, 1, 1));
        MakeDots();
    }

    protected override void OnUpdate()
    {
        var now = ((long)Math.Floor(Time.Jd / AstroConstants.Second), Size);
        if (now == _shown)
            return;
        _shown = now;
        Draw(Time.Jd);
        if (_day == Time.StartOfDay)
            return;
        _day = Time.StartOfDay;
        FillTable();
    }

    /// <summary>Where a direction stands on the chart. Null below the horizon.</summary>
    public Vector2? Point(Vector3D direction, double jd)
    {
        // Into the observer's frame: X is east, Y up and Z north, so a negative Y is below the
        // horizon.
        var local = _navigator.LookRotation(jd).Inverse() * direction;
        var level = Math.Sqrt((local.X * local.X) + (local.Z * local.Z));
        if (local.Y < 0)
            return null;
        // The angle from the zenith, as a share of 90 degrees, becomes the share of Radius: at 45
        // degrees, half of it. Dividing by level takes the length out of X and Z in the next line;
        // at the zenith level is 0 and can't be divided by.
        var fromZenith = level > 0 ? Math.Atan2(level, local.Y) / (Math.PI / 2) * Radius / level : 0;
        return Center + new Vector2((float)(-local.X * fromZenith), (float)(local.Z * fromZenith));
    }

    /// <summary>
    /// A star has a direction of its own, other objects the difference of two positions. That
    /// needn't have length 1, as Point works with ratios alone.
    /// </summary>
    public Vector2? Point(SkyObject obj) => Point(obj is Star ? obj.Direction : obj.GetPosition(Time.Jd, _navigator) - _navigator.Position(Time.Jd), Time.Jd);

    private void Draw(double jd)
    {
        var dot = 0;
        // Brighter is larger: magnitude 0 gives 0.6 * 6.4 = 3.84, magnitude 5.2 gives 0.72. The
        // number goes on for a star below the horizon too, or later dots would take the wrong
        // colours.
        foreach (var star in _stars)
            _dots.Put(dot++, Point(star.Direction, jd), 0.6f * (FaintestMagnitude + 1.2f - star.Magnitude));
        foreach (var (body, name) in _bodies)
        {
            var place = Point(body);
            _dots.Put(dot++, place, body.IsMoon || body.Id == BodyId.Sun ? 9 : 4.5f);
            name.SceneObject.Active = place != null;
            if (place is { } point)
                name.SceneObject.LocalPosition = new(point.X + 10, point.Y + 7, -1);
        }
        for (var i = 0; i < RingSteps; i++)
        {
            // Step 0 is north, and minus sin leads on to the left, which is east; the letters NESW
            // follow the same turn in steps of 90 degrees.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / RingSteps);
            _dots.Put(dot++, Center + (new Vector2(-sin, cos) * Radius), 1);
        }
        _dots.Show();

        for (var i = 0; i < _sides.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2);
            _sides[i].SceneObject.LocalPosition = new Vector3(Center + (new Vector2(-sin, cos) * (Radius + 16)), 0);
        }
        var (left, top) = IsTall
            ? (Middle.X - (TableWidth / 2) + 8, Middle.Y + (Size.Y / 2) - 16)
            : (Center.X + Radius + Margin, Middle.Y + (Size.Y / 2) - 60);
        _title.SceneObject.LocalPosition = new(left, top, 0);
        for (var i = 0; i < _table.Length; i++)
            _table[i].SceneObject.LocalPosition = new(left + _columns[i], top - 70, 0);
        _title.Text =
            $"{TimeUtils.LocalDate(jd, Place.TimeZone)?.ToString("d MMMM yyyy  HH:mm:ss", CultureInfo.InvariantCulture)}\n"
                + $"{Place.CurrentLocation.FormatLocation()}";
    }

    /// <summary>
    /// Gathers rows, then joins them by column, because a column is one text of several lines.
    /// Magnitude and Lit are those of the moment of filling and stand until the next.
    /// </summary>
    private void FillTable()
    {
        var rows = new List<string[]> { _headings };
        foreach (var (body, name) in _bodies)
        {
            var (rise, set) = RiseAndSet(body, _day);
            rows.Add([
                name.Text, Hour(rise), Hour(SkyObjectCalculator.GetCulminationTime(body, _navigator, _day, _day + 1, 1)), Hour(set),
                body.GetMagnitude(_objects.Sun!, Time.Jd, _navigator).ToString("0.0", CultureInfo.InvariantCulture),
                body.Id == BodyId.Sun ? "" : body.Illumination(_objects.Sun!, Time.Jd, _navigator).ToString("0 %", CultureInfo.InvariantCulture),
            ]);
        }
        for (var i = 0; i < _table.Length; i++)
            _table[i].Text = string.Join("\n", rows.Select(row => row[i]));
    }

    /// <summary>Within the day; 0 for what doesn't happen.</summary>
    private (double Rise, double Set) RiseAndSet(SolarObject body, double day)
    {
        var (rise, set) = (0.0, 0.0);
        // Searches on from a minute after the last crossing, so as not to find it again, until 0
        // says that the day holds no more. A body that is up after the crossing has risen,
        // otherwise it has set; of two risings in a day the later stays.
        for (var from = day; ;)
        {
            var crossing = SkyObjectCalculator.NextCrossZeroTime(body, _navigator, from, day + 1, allowOutOfRange: false);
            if (crossing == 0)
                return (rise, set);
            from = crossing + SkyParams.Minute;
            if (body.GetCorrectedAltitude(from, _navigator) > 0)
                rise = crossing;
            else
                set = crossing;
        }
    }

    /// <summary>
    /// HH:mm cuts the seconds off, so half a minute is added to round: 06:29:40 becomes 06:30:10
    /// and shows 06:30.
    /// </summary>
    private string Hour(double jd) =>
        jd == 0 ? "-" : TimeUtils.LocalDate(jd + (SkyParams.Minute / 2), Place.TimeZone)?.ToString("HH:mm", CultureInfo.InvariantCulture) ?? "-";

    private void MakeDots() => _dots = new Dots(SceneObject,
        [.. _stars.Select(star => star.Color), .. _bodies.Select(_ => new Color(1, 0.85f, 0.5f)),
            .. Enumerable.Repeat(new Color(0.35f, 0.45f, 0.65f), RingSteps)]);

    private TextMesh Write(string text, int size, Color color, Anchor anchor = default)
    {
        var mesh = new SceneObject(text.Length > 0 ? text : "Text", SceneObject).Add<TextMesh>();
        (mesh.Text, mesh.Style, mesh.Color, mesh.Anchor) = (text, new TextStyle(Font.Find("main+ja"), size), color, anchor);
        return mesh;
    }
}
