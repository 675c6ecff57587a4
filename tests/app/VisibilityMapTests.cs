/*
 * Opens the visibility map of an event in a drawn window of 1280 by 800 and checks it mostly by
 * the colours of its pixels. Open puts the shipped drawing where the downloader keeps its files,
 * opens the panel and hands over the map. Settle has to follow whatever changes the view, as tiles
 * load beside the frames and a picture taken earlier could lack some. The tests cover zones
 * against tiles, the date line, the legend, the header, sharing, coming back and damaged drawings.
 */
using Ostrel.Interface.Map;
using Ostrel.NoctovaPro;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The map of an event, with the shipped tiles and zones.</summary>
public sealed class VisibilityMapTests : IDisposable
{
    /// <summary>
    /// Both the id of the event and the name of its shipped drawing, without the ending.
    /// </summary>
    private const string Eclipse = "TotalSolarEclipse-0-2027-08-02";

    /// <summary>
    /// Drawing is on because the tests read pixels.
    /// </summary>
    private readonly Screens _screens = new(draw: true);

    public void Dispose() => _screens.Dispose();

    /// <summary>
    /// Compares three things that must share one longitude at four zooms: the border in the tiles,
    /// the western edge of a drawn rectangle and a mark.
    /// </summary>
    [Fact]
    public void A_zone_stays_on_its_place_at_every_zoom()
    {
        var map = Open(Eclipse, CalendarEventType.TotalSolarEclipse);
        _screens.Stage.Step(40);
        Save("map-opened");

        // The world just fills the window, around the drawing. That is the smallest zoom.
        Assert.Equal(1280, map.Map!.WorldPixels, 0.1);
        // The map opens near the zone of the event and not at longitude 0.
        Assert.InRange(map.Location.X, 10, 50);
        // One more turn outwards must leave the zoom at its lower end.
        _screens.Stage.Wheel(-1);
        _screens.Stage.Step(30);
        Assert.Equal(1, map.Zoom);

        // Between the two lies a straight border, which the tiles show: that of Libya and Egypt.
        map.SetSvgOverlay(Rectangle(25, 40), false);
        // On the same meridian as the western edge of the rectangle, so it must appear in the same
        // column.
        map.MarkedPlace = new(25, 45);
        foreach (var zoom in (float[])[1, 1.7f, 3, map.ZoomRange.Max])
        {
            map.SetLocationAndZoom(new(25.5f, 27), zoom);
            // The tiles are pictured alone first, since the white rectangle would hide where their
            // border runs.
            map.SvgOverlayAlpha = 0;
            Settle(map);
            var tiles = _screens.Stage.Picture();
            map.SvgOverlayAlpha = 1;
            _screens.Stage.Step(2);
            var both = _screens.Stage.Picture();
            Save($"map-border-{zoom:0.0}");
            // The middle, column 640, shows 25.5 degrees and the border lies at 25, half a degree
            // to the left. With a world of 1280 pixels that is 1.8 pixels, so column 638.2.
            var expected = 640 - (0.5 / 360 * map.Map.WorldPixels);
            // The border is the brightest of nine columns around the expected one.
            var border = Enumerable.Range((int)expected - 4, 9).MaxBy(x => Light(tiles, x));
            // The edge is the first column from the left that is brighter than the threshold in
            // the picture with the rectangle. First throws if none is.
            var edge = Enumerable.Range((int)expected - 12, 25).First(x => Light(both, x) > 1.86f);
            Assert.True(Math.Abs(border - expected) <= 1.5 && Math.Abs(border - edge) <= 1.5,
                $"zoom {zoom}: border {border}, edge {edge}, wanted {expected:0.0}");
            Assert.Equal(expected, map.Mark!.ScreenMiddle.X, 1);
        }

        // Adds up the three channels, so from 0 to 3, at the centre of a pixel in row 400, the
        // middle of the window.
        static float Light(Texture picture, int x) => picture.Sample(new((x + 0.5f) / 1280, 400.5f / 800)) is var color ? color.R + color.G + color.B : 0;
    }

    [Fact]
    public void A_drag_leads_over_the_date_line_without_a_seam()
    {
        var map = Open("TotalLunarEclipse-31-2028-12-31", CalendarEventType.TotalLunarEclipse);
        Assert.Equal(0, map.Location.X, 0.01);
        // 640 pixels to the left are half a world of 1280 pixels, which brings the date line into
        // view.
        _screens.Stage.Drag(new(1000, 300), new(360, 300), 0.5);
        _screens.Stage.Step(60);
        // Set exactly, whatever the drag ended at, so that the date line falls on column 640.
        map.Location = new(180, 0);
        Settle(map);
        Save("map-date-line");

        // The edges of zones cross the date line at a slant, a seam would run down all of it.
        var picture = _screens.Stage.Picture();
        // Compares 16 columns around the middle with their right neighbours over 600 rows. A
        // slanting edge changes few rows in one column, whereas a seam would change nearly all; 60
        // are allowed.
        for (var x = 632; x < 648; x++)
            Assert.InRange(Enumerable.Range(120, 600).Count(y => Math.Abs(Blue(x, y) - Blue(x + 1, y)) > 0.02f), 0, 60);

        float Blue(int x, int y) => picture.Sample(new((x + 0.5f) / 1280, (y + 0.5f) / 800)).B;
    }

    [Fact]
    public void The_legend_unfolds_and_matches_the_map_at_night()
    {
        var map = Open(Eclipse, CalendarEventType.TotalSolarEclipse);
        _screens.Stage.Click(1240, 737);
        _screens.Stage.Step(45);
        Save("map-legend");
        var legend = SceneObject.FindAny<EventVisibilityMapLegendList>()!;
        Assert.Equal(6, legend.VisibleItems.Count);
        // Goes through the rows of all types, not just of the event shown: each needs a known
        // colour and a label that has a translation, as a label equal to its key counts as
        // missing.
        foreach (var type in Enum.GetValues<CalendarEventType>())
            foreach (var (color, _, label) in EventVisibilityMapLegendList.RowsOf(type))
                Assert.True(Styles.Instance.ColorByKey(color, out _) && Localization.Localize(label) != label, $"{color} {label}");

        // A click anywhere folds it again, and keys do both.
        var sign = SceneObject.FindAny<EventVisibilityMapLegend>()!;
        _screens.Stage.Click(legend.ScreenMiddle.X, legend.ScreenMiddle.Y);
        _screens.Stage.Step(45);
        Assert.False(legend.IsRunning);
        // Tab moves the focus on until the sign has it. The limit of nine keeps the loop from
        // running forever if the sign can't be reached.
        for (var i = 0; i < 9 && _screens.Root.KeyboardControl != sign; i++)
            _screens.Stage.Press(Key.Tab);
        // The legend is folded at this point, so Return opens, folds and opens it, and it stays
        // open for the pictures that follow.
        foreach (var isOpen in new[] { true, false, true })
        {
            _screens.Stage.Press(Key.Return);
            _screens.Stage.Step(45);
            Assert.Equal(isOpen, legend.IsRunning);
        }

        Styles.Instance.CurrentModeTag = "night";
        // Goes through the whole tree after the change of mode, so that controls already made take
        // their colours anew by key.
        UIUtils.ChangeStyleRecursively(_screens.Root.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        Settle(map);
        Save("map-night");
        var picture = _screens.Stage.Picture();
        // Samples 32 by 20 points, 40 pixels apart. Red may have any strength, but green and blue
        // must be nearly nothing, on tiles, zones and legend alike.
        for (var y = 20; y < 800; y += 40)
            for (var x = 20; x < 1280; x += 40)
                Assert.True(picture.Sample(new(x / 1280f, y / 800f)) is { G: < 0.01f, B: < 0.01f }, $"{x}, {y} isn't red");

        _screens.Stage.Resize(500, 900);
        _screens.Stage.Step(40);
        // In the narrow window too the tiles have to load; Settle asserts it.
        Settle(map);
        Save("map-narrow");
    }

    [Theory]
    [InlineData("Sonnenfinsternis")]
    [InlineData("Ringförmig-totale Sonnenfinsternis über dem Atlantischen Ozean")]
    public void Title_and_object_do_not_touch_in_large_letters(string title)
    {
        // Set before the panel opens, so that the header is built with large letters.
        Accessibility.SystemMultiplier = () => 1.25f;
        Open(Eclipse, CalendarEventType.TotalSolarEclipse);
        var header = SceneObject.FindAny<EventVisibilityMapHeader>()!;
        header.UpdateTextsLayout(title, "Sonne");
        _screens.Stage.Step(2);
        var (above, below) = (header.TitleText, header.CommentText);
        // Y grows upwards and positions are middles: the lower edge of the title must not lie
        // below the upper edge of the line under it.
        Assert.True(above.PixelPosition.Y - (above.PixelSize.Y / 2) >= below.PixelPosition.Y + (below.PixelSize.Y / 2));
        // The lower line must also end inside the header, which a title that wraps could push it
        // out of.
        Assert.True(below.PixelPosition.Y - (below.PixelSize.Y / 2) > header.PixelPosition.Y - (header.PixelSize.Y / 2));
    }

    /// <summary>For sharing: the map alone, as it stands, without what floats on it.</summary>
    [Fact]
    public void The_map_can_be_pictured()
    {
        var map = Open(Eclipse, CalendarEventType.TotalSolarEclipse);
        var panel = SceneObject.FindAny<EventVisibilityMapPanel>()!;
        panel.MapGestures = false;
        // Stays null until the callback has run, or if that gets no target; the wait below then
        // fails.
        var picture = (Texture?)null;
        panel.MakeMapScreenshot(target =>
        {
            picture = target?.Read(PixelFormat.Rgba8);
            // The pixels are read before the target is given back, since it may be used again
            // afterwards.
            target?.Return();
        }, 2);
        Assert.True(_screens.Stage.StepUntil(() => picture != null, 3));
        _screens.Stage.Step(45);
        var screen = _screens.Stage.Picture();
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, "map-shared.png"), picture!.Encode(PictureFormat.Png));
        Assert.Equal((1280, 800), (picture!.Width, picture.Height));
        // Compares blue at 16 points along the middle row with the screen, to within 0.02.
        for (var x = 40; x < 1280; x += 80)
            Assert.Equal(screen.Sample(new(x / 1280f, 0.5f)).B, picture.Sample(new(x / 1280f, 0.5f)).B, 0.02f);
        // Taking the picture must leave the map itself switched on.
        Assert.True(map.SceneObject.ActiveInHierarchy);
    }

    /// <summary>A reminder's card may have come over it.</summary>
    [Fact]
    public void The_map_is_seen_again_when_one_comes_back_to_it()
    {
        var map = Open(Eclipse, CalendarEventType.TotalSolarEclipse);
        _screens.Open(new Screens.PageState());
        _screens.Navigation.Back();
        _screens.Settle();
        _screens.Stage.Step(40);
        // The map is active again and its cover no longer runs.
        Assert.Equal((true, false), (map.SceneObject.ActiveInHierarchy, SceneObject.FindAny<EventVisibilityMapPanel>()!.Cover.IsRunning));
    }

    /// <summary>One line in the log for each, and the map without zones.</summary>
    [Theory]
    [InlineData("<svg width='10' height='10'><g><path d='M0 0l5 5")]
    [InlineData("<!DOCTYPE svg [<!ENTITY x SYSTEM 'file:///etc/passwd'>]><svg width='10' height='10'><text>&x;</text></svg>")]
    [InlineData("<svg width='10' height='10' xmlns:xlink='http://www.w3.org/1999/xlink'><image xlink:href='file:///etc/passwd'/></svg>")]
    [InlineData("<svg width='10' height='10'><path d='M0 0L1e99 5'/></svg>")]
    [InlineData("nested")]
    public void A_bad_drawing_is_left_out(string svg)
    {
        // 10,000 groups inside one another are built here, being too long for an attribute. They
        // test the depth a reader can stand.
        if (svg == "nested")
            svg = "<svg width='10' height='10'>" + string.Concat(Enumerable.Repeat("<g>", 10_000))
                + string.Concat(Enumerable.Repeat("</g>", 10_000)) + "</svg>";
        var map = Open(Eclipse, CalendarEventType.TotalSolarEclipse);
        var errors = new List<string>();
        // Listens only after the panel has opened, so that just the errors of the bad drawing are
        // counted.
        Log.Written += (level, line, _) => errors.AddRange(level == LogLevel.Error ? [line] : []);
        map.SetSvgOverlay(svg, true);
        Assert.Single(errors);
        // Without a drawing there is no visual centre.
        Assert.Null(map.SvgOverlayVisualCenterX);
    }

    /// <summary>
    /// A white rectangle between two longitudes. 1000 units span 360 degrees, so one is 0.36
    /// degrees: 25 east lies at 205 / 0.36 = 569.4. The matrix turns the y axis over. Invariant
    /// formatting keeps the decimal point, as a comma would separate two numbers in a path.
    /// </summary>
    private static string Rectangle(double west, double east) => FormattableString.Invariant($"""
        <svg width='1000' height='1000'><g transform='matrix(1 0 0 -1 0 1000)'>
          <path fill='#fff' d='M{(west + 180) / 0.36} 100H{(east + 180) / 0.36}V900H{(west + 180) / 0.36}z'/></g></svg>
        """);

    /// <summary>
    /// Opens the map of an event. The drawing must lie in the downloader's folder before the panel
    /// opens, so that it is found there; a copy left from before is overwritten.
    /// </summary>
    private MapControl Open(string id, CalendarEventType type)
    {
        var one = new CalendarEvent(id, type, 2461619.9, 2461620.1, [CalendarEventObject.Sun]) { TypeTag = $"eventType_{type}" };
        Directory.CreateDirectory(EventVisibilityMapDownloader.CombineSvgDirectoryPath());
        File.Copy(Folders.Locate($"event-maps/{id}.svg")!, EventVisibilityMapDownloader.CombineSvgPath(one)!, true);
        _screens.Open(new EventVisibilityMapPanelState(one, NavigationSource.Button));
        var map = SceneObject.FindAny<MapControl>()!;
        Settle(map);
        return map;
    }

    /// <summary>
    /// Waits until the tiles of the present view are loaded. Two frames go first, so that a change
    /// just made can start its loading, and two follow, so that what was loaded gets drawn. The
    /// answer is null while waiting, and false fails the test.
    /// </summary>
    private void Settle(MapControl map)
    {
        _screens.Stage.Step(2);
        var isLoaded = (bool?)null;
        map.WaitForLoading(it => isLoaded = it, -1);
        Assert.True(_screens.Stage.StepUntil(() => isLoaded != null, 30));
        Assert.True(isLoaded);
        _screens.Stage.Step(2);
    }

    /// <summary>
    /// Writes the window to the folder named by the variable PICTURES, and does nothing without it.
    /// </summary>
    private void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), _screens.Stage.Picture().Encode(PictureFormat.Png));
    }
}
