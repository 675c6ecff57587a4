/*
 * Builds the calendar's blocks, rows, headers and panels at phone width and measures where their
 * letters fall. The tests load the whole app, go through the supported languages and gather faults
 * as lines, so that one run reports them together in the last assertion. The LookAt methods hang
 * templates into a column from AddHome, step the stage to get a layout, measure with Texts and
 * destroy the column again. UsualStart.Load has to come first, since they need the services and
 * the BaseInterface of the loaded scenes.
 */
using System.Globalization;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The calendar and the tables of cards in a window as narrow as a phone: no word and no figure ends in dots.</summary>
public sealed class NarrowWindowTests : IDisposable
{
    private readonly Stage _stage = new(420, 800) { IsBlind = true };
    /// <summary>
    /// Filled by the LookAt methods and the test of the quick settings. It starts empty because
    /// xUnit makes a new instance for each test.
    /// </summary>
    private readonly List<string> _faults = [];

    public void Dispose() => _stage.Dispose();

    /// <summary>In the half of a window that is 640 to 900 points wide, by a clock of 12 hours, whose times are the longest.</summary>
    [Fact]
    public void Nothing_lies_over_the_dial_of_a_day_nor_over_the_marks_of_an_event()
    {
        SystemCulture.Use(new CultureInfo("en-US"));
        _stage.Resize(900, 700);
        UsualStart.Load();
        // Loading goes on while the stage steps. The services are asked for only after both scenes
        // and the viewer are there.
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        // Keeps the first event of each TypeTag within 1500 days, so that the loops below lay out
        // one row for a kind and not one for each event.
        var events = ServiceInitializer.Require<ICalendarDataProvider>().GetEvents(TimeUtils.GetNowJD(), 1500, startDuringPeriod: true)
            .DistinctBy(static one => one.TypeTag).ToList();
        // With an empty or short list the loops below would find no faults and the test would pass
        // without having looked at much.
        Assert.True(events.Count > 15);
        foreach (var language in Localization.SupportedLanguages)
        {
            Localization.ActiveLanguage = Font.Language = language;
            // These are the halves of windows 640, 700, 760 and 900 wide. At 320 only the dial is
            // checked; rows and headers are held to the rules from 350 on.
            foreach (var width in (int[])[320, 350, 380, 450])
            {
                LookAtDial($"{language} {width}", width);
                if (width < 350)
                    continue;
                LookAtEvents($"{language} {width}", width, events);
                LookAtHeaders($"{language} {width}", width, events);
            }
        }

        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    [Fact]
    public void Names_in_the_quick_settings_are_as_large_as_other_captions()
    {
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        foreach (var language in Localization.SupportedLanguages)
        {
            Localization.ActiveLanguage = Font.Language = language;
            var home = AddHome(376);
            var quick = Resources.Load<Template>("Templates/MainScreen/QuickSettings")!.Create(home.SceneObject).Get<FastSettings>()!;
            quick.AnimationControl.SelectContent(quick.FullView, true, null);
            UIUtils.ChangeStyleRecursively(home.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
            _stage.Step(5);
            var names = Texts(home.SceneObject).Select(static it => it.Text).ToList();
            Assert.True(names.Count > 8);
            _faults.AddRange(names.Where(static it => it.RealCharacterSize < 13).Select(it => $"{language}: \"{it.DisplayString}\" {it.RealCharacterSize}"));
            home.SceneObject.Destroy();
            _stage.Step();
        }

        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    private void LookAtDial(string where, int width)
    {
        var now = ServiceInitializer.Require<ISkyCore>().SkyParamsProvider().Now;
        // The times below are fractions of a day added to its local start: 0.45 is 10:48 and 0.95
        // is 22:48. On a clock of 12 hours both still have two digits for the hour, 10:48 AM and
        // 10:48 PM, which makes them as wide as times get.
        var start = TimeUtils.StartOfDay(now.Jd, now.TimeZone!);
        // The block is laid out both with two spans of total darkness and with null for each, as
        // on a day that has none.
        foreach (var isDark in (bool[])[true, false])
        {
            var home = AddHome(width);
            var block = Resources.Load<Template>("Templates/Calendar/RingsBlock")!.Create(home.SceneObject).Get<VisibilityBlock_CircleChart>()!;
            var day = new Ostrel.Sky.Calendar.VisibilityInfo
            {
                SunAppearance = new(start + 0.45, start + 0.95, 0),
                MoonAppearances = [new(start + 0.44, 0, true), new(start + 0.94, 0, false)],
                FirstTotalDarkness = isDark ? new(start + 0.01, start + 0.43) : null,
                SecondTotalDarkness = isDark ? new(start + 0.955, start + 0.99) : null,
            };
            block.Init(day, day, day, now);
            _stage.Step(3);
            var (middle, radius) = (block.Chart.ScreenMiddle, block.Chart.PixelSize.X / 2);
            // Clamping the middle of the dial to a text's box gives the point of the box nearest
            // to it. With the middle at (100, 100), a radius of 50 and a box from (140, 90) to
            // (200, 110), that point is (140, 100): 40 away, so the text lies over the dial by 10.
            // Texts directly under TimeGrid are left out.
            foreach (var (text, from, to) in Texts(block.SceneObject).Where(it => it.Text.SceneObject.Parent != block.TimeGrid.SceneObject))
                if (Vector2.Distance(Vector2.Clamp(middle, from, to), middle) < radius)
                    _faults.Add($"{where}: \"{text.Text}\" lies over the dial by {radius - Vector2.Distance(Vector2.Clamp(middle, from, to), middle):0}");
            home.SceneObject.Destroy();
            _stage.Step();
        }
    }

    private void LookAtEvents(string where, int width, List<CalendarEvent> events)
    {
        var (sky, objects) = (ServiceInitializer.Require<ISkyCore>(), ServiceInitializer.Require<IObjects>());
        var home = AddHome(width);
        foreach (var one in events)
        {
            var row = Resources.Load<Template>("Templates/Rows/EventCell")!.Create(home.SceneObject).Get<EventCell>()!;
            row.Init(one, new(ServiceInitializer.Instance<ISkyObjectsInfoProvider>()), sky.Navigator, objects, sky.SkyParamsProvider().Now, null, null);
            _stage.Step(3);
            // RowHeight knows only the event and the width, while Multiline comes from the row as
            // it was laid out. The two must agree: 96 for a name that wraps, 80 for one that
            // doesn't.
            if (EventCellTextsControl.RowHeight(one, new(ServiceInitializer.Instance<ISkyObjectsInfoProvider>()), width)
                != (row.TextsControl!.NameText.Multiline ? 96 : 80))
                _faults.Add($"{where}: \"{row.TextsControl.NameText.Text}\" gets another height than it needs");
            // The list is made at once because the inner loop walks it again for each text, and
            // Texts would otherwise measure anew each time.
            var (left, lines) = (row.EyeIcon!.ScreenMiddle.X - (row.EyeIcon.PixelSize.X / 2), Texts(row.TextsControl!.SceneObject).ToList());
            foreach (var (text, from, to) in lines)
            {
                // The left edge of the eye icon is the limit: letters that end at 210 when the
                // icon begins at 200 are a fault of 10.
                if (to.X > left)
                    _faults.Add($"{where}: \"{text.DisplayString}\" reaches the marks by {to.X - left:0}");
                if (text.DisplayString.EndsWith("...", StringComparison.Ordinal))
                    _faults.Add($"{where}: \"{text.Text}\" is cut");
                // Only heights are compared. Texts from 10 to 30 and from 24 to 40 share 6, more
                // than the 5 allowed, and are reported wherever they stand sideways. Both orders
                // are visited, so one such pair gives two lines.
                foreach (var (other, otherFrom, otherTo) in lines)
                    if (other != text && Math.Min(to.Y, otherTo.Y) - Math.Max(from.Y, otherFrom.Y) > 5)
                        _faults.Add($"{where}: \"{text.DisplayString}\" lies over \"{other.DisplayString}\"");
            }

            row.SceneObject.Destroy();
        }

        home.SceneObject.Destroy();
        _stage.Step();
    }

    /// <summary>Of the events' cards: below the name stand the marks of what it takes to see them.</summary>
    private void LookAtHeaders(string where, int width, List<CalendarEvent> events)
    {
        var home = AddHome(width);
        // One header serves all the events: Init gives it the next name, and the steps after it
        // renew the layout before anything is measured.
        var header = Resources.Load<Template>("Templates/Cards/Header")!.Create(home.SceneObject).Get<InfoCardHeader>()!;
        UIUtils.ChangeStyleRecursively(home.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        var names = new DataFormatter(ServiceInitializer.Instance<ISkyObjectsInfoProvider>());
        foreach (var one in events)
        {
            header.Init(names.FormatEventTypeName(one, false)!, "", "", (true, true, true));
            _stage.Step(3);
            var (mark, (name, from, _)) = (header.EyeIcon!, Texts(header.SceneObject).First(it => it.Text == header.TitleText));
            // Heights grow upwards, so the lower edge of the title must not be under the upper
            // edge of the mark.
            if (from.Y < mark.ScreenMiddle.Y + (mark.PixelSize.Y / 2))
                _faults.Add($"{where}: \"{name.DisplayString}\" touches the marks below it");
        }

        home.SceneObject.Destroy();
        _stage.Step();
    }

    /// <summary>
    /// The column has a fixed width at one side and takes its height from the parent, hence the 0.
    /// The caller destroys it, or the next one would be laid out beside its remains.
    /// </summary>
    private static Control AddHome(int width) => SceneObject.FindAny<BaseInterface>()!.SceneObject.AddFilling<Control>("half", it =>
        (it.Anchor, it.DesignSize) = ([AnchorRule.MIN_SIDE, AnchorRule.BOTH_SIDE], new(width, 0)));

    /// <summary>All that are seen, with the lower left and the upper right corner of their letters.</summary>
    private static IEnumerable<(SpriteText Text, Vector2 From, Vector2 To)> Texts(SceneObject root)
    {
        // As an iterator this runs only when it is walked, so the layout must be finished by then,
        // not just when the method is called.
        var all = new List<SpriteText>();
        root.All(all, inactive: false);
        foreach (var text in all.Where(static it => it.DisplayString.Length > 0))
        {
            var half = new Vector2(text.RealTextWidth, text.RealTextHeight) * text.PixelScale / 2;
            // The box of a control can be wider than its letters. For a control 100 wide around x
            // = 200 with 40 of left-aligned letters, the middle moves to 200 + 20 - 50 = 170, and
            // the letters reach from 150 to 190.
            var middle = text.ScreenMiddle + (text.HorizontalAlignment switch
            {
                HorizontalAlignment.Left => new Vector2(half.X - (text.PixelSize.X / 2), 0),
                HorizontalAlignment.Right => new((text.PixelSize.X / 2) - half.X, 0),
                _ => default,
            });
            yield return (text, middle - half, middle + half);
        }
    }

    [Fact]
    public void Texts_are_whole_in_every_language()
    {
        // By then the station's elements are out of date, which takes a long sentence.
        WallClock.Utc = new(2027, 3, 10, 12, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        var navigation = ServiceInitializer.Require<NavigationManager>();
        var station = ServiceInitializer.Require<IObjects>().SkyObject(SkyObjectType.Satellite, 25544)!;
        // First throws if no such meeting falls within the 60 days, so the date set above has to
        // leave one in reach.
        var meeting = ServiceInitializer.Require<ICalendarDataProvider>().GetEvents(TimeUtils.GetNowJD(), 60, startDuringPeriod: true)
            .First(static e => e.Type == CalendarEventType.MoonCloseToPlanet);
        var faults = new List<string>();
        foreach (var language in Localization.SupportedLanguages)
        {
            // The language is set while the main screen is on top, so that each panel is opened in
            // it.
            Localization.ActiveLanguage = Font.Language = language;
            foreach (var state in new IPanelState[]
            {
                new CalendarPanelState("1", NavigationSource.Button),
                new EventInfoCardState(meeting, NavigationSource.Item) { TabName = "1" },
                new ObjectInfoCardState(station, NavigationSource.Item) { TabName = "1" },
            })
            {
                navigation.Open(state);
                _stage.Step();
                Assert.True(_stage.StepUntil(() => !navigation.IsTransitInProgress, 20));
                _stage.Step(20);
                var texts = new List<SpriteText>();
                ((Control)navigation.TopPanel!).SceneObject.All(texts, inactive: false);
                Assert.True(texts.Count > 10);
                // Texts that are practically transparent don't count, since nobody sees their
                // dots. The fault names the full Text, not the cut DisplayString.
                faults.AddRange(texts.Where(static text => text.FinalAlpha > 0.01f && text.DisplayString.EndsWith("...", StringComparison.Ordinal))
                    .Select(text => $"{language} {state.GetType().Name}: {text.Text}"));
                // Each state starts again from the main screen; the wait below keeps the next Open
                // out of a running transition.
                navigation.BackToMainScreen();
                _stage.Step();
                Assert.True(_stage.StepUntil(() => !navigation.IsTransitInProgress, 20));
            }
        }

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
