/*
 * Plays starts of the program with clicks, keys and typed letters, from loading to the sky of a
 * place. Start sets the time zone, loads "Boot" and leaves the rest to Wait, which fills _main and
 * returns once two scenes are loaded. From there the tests go on with Press, which finds a button
 * by its visible text, and Settle, which waits until the panels have stopped moving. The time zone
 * belongs to the whole process, so Dispose puts the old one back.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A newcomer's first minute, through the real input.</summary>
public sealed class FirstStartTests : IDisposable
{
    /// <summary>
    /// Read while the object is built, before Start changes the variable. Null means that it was
    /// not set, and setting null removes it again.
    /// </summary>
    private readonly string? _zone = Environment.GetEnvironmentVariable("TZ");
    private readonly Stage _stage = new(1000, 700) { IsBlind = true };
    private MainScreenControlsRoot _main = null!;
    /// <summary>
    /// Tells Wait that the main screen may show early, as nobody has to be asked for a place.
    /// </summary>
    private bool _hasPlace;

    /// <summary>
    /// These ask for the service at each use, so nothing is looked up while the test object is
    /// being built.
    /// </summary>
    private static ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;
    private static Location Place => Sky.LocationProvider.CurrentLocation;
    private static NavigationManager Navigation => ServiceInitializer.Instance<NavigationManager>()!;
    private static BoolState ShowIntro => ServiceInitializer.Instance<IIntroSettings>()!.ShowIntro;

    public void Dispose()
    {
        _stage.Dispose();
        SetZone(_zone);
    }

    [Fact]
    public void One_click_takes_the_city_of_the_clock_and_another_one_leads_to_its_sky()
    {
        Start("Europe/Berlin");
        Assert.IsType<IntroPanel>(Navigation.TopPanel);
        Press("Start in Berlin");
        // The intro counts as seen only when its last page is closed: the flag is still true here
        // and false after Escape.
        Assert.True(ShowIntro.Value);
        _stage.Step(60);

        // Of the samples only the time machine does something.
        var stops = new List<Control>();
        MouseManager.CollectFocusable(stops);
        var hints = SceneObject.FindAny<IntroPageHints>()!;
        Assert.Contains(hints.CloseButton, stops);
        Control?[] samples = [hints.MainContent.TimeMachine.UpBell, hints.MainContent.ObjectCell.CellFrameButton, hints.MainContent.ObjectCell.TargetButton,
            hints.MainContent.FloatingButton, hints.MainContent.MainButtonsBar.SearchButton, hints.MainContent.MainButtonsBar.MenuButton];
        // The samples look like the real controls but must not take the focus, so none of them may
        // be among the stops.
        Assert.Empty(samples.Intersect(stops));
        Assert.DoesNotContain(stops, stop => stop is HrefButton);

        // The hints play with the real clock.
        Sky.TimeProvider.Jd += 100.6;
        _stage.Step(3);
        _stage.Press(Key.Escape);
        _stage.Step(60);
        // The clock was moved 100.6 days ahead on the hints page. Closing the page has to bring
        // back the present, or the sun would stand elsewhere and Now would be false.
        AssertSunStandsOverTheHorizon();
        Assert.Equal((52.52, 13.41, true, false, true), (Math.Round(Place.Latitude, 2), Math.Round(Place.Longitude, 2),
            Sky.TimeProvider.Now, ShowIntro.Value, _main.SceneObject.Active));
        Assert.Single(Navigation.OpenedStack);
        Assert.Null(SceneObject.FindAny<IntroPanel>());
        Assert.Equal(("Berlin", "Germany"), Strip());
    }

    /// <summary>The buttons are there before the page has gone.</summary>
    [Fact]
    public void A_click_right_after_the_last_page_counts()
    {
        Start("Europe/Berlin");
        Press("Start in Berlin");
        _stage.Step(60);
        _stage.Press(Key.Escape);
        var search = _main.MainButtonsBar.SearchButton;
        Assert.True(_stage.StepUntil(search.IsInFront, 2));
        // Proves that the click falls into the transition. Without this line the test would also
        // pass if the page had already gone.
        Assert.True(Navigation.IsTransitInProgress);
        _stage.Click(search.ScreenMiddle.X, search.ScreenMiddle.Y);
        Assert.True(_stage.StepUntil(() => Navigation.TopPanel is SearchPanel, 5));
    }

    /// <summary>Search, choose, done: the intro goes on by itself, and in the southern sky there is something to see.</summary>
    [Theory]
    [InlineData]
    [InlineData(Key.Down, Key.Return, Key.Return)]
    [InlineData(Key.Return, Key.Return)]
    public void Another_city_is_found_within_ten_seconds(params Key[] keys)
    {
        Start("Europe/Berlin");
        var begin = Clock.Real;
        Press("Another place");
        Settle();
        Press(Localization.Localize("LOCATION_MODE_SEARCH"));
        Settle();
        _stage.Type("auckl");
        _stage.Step(20);
        // The bare InlineData gives an empty array and stands for the mouse. The other two cases
        // choose the city and confirm it with keys alone.
        if (keys.Length > 0)
        {
            foreach (var key in keys)
                _stage.Press(key);
        }
        else
        {
            Press("Auckland");
            Press(Localization.Localize("LOCATION_BUTTON_DONE"));
        }

        Settle();
        var hints = Assert.IsType<IntroPanel>(Navigation.TopPanel).HintsPage;
        Assert.True(hints.SceneObject.Active);
        // The wait for the hint on the close button is left out of the ten seconds. With 6 s up to
        // here and 1.5 s after Escape the sum is 7.5 s, however long the hint took.
        var seconds = Clock.Real - begin;
        Assert.True(_stage.StepUntil(() => hints.CloseButtonHintContainer.Alpha == 1, 6));
        begin = Clock.Real;
        _stage.Press(Key.Escape);
        Settle();
        Assert.InRange(Clock.Real - begin + seconds, 0, 10);
        Assert.Equal(-36.85, Place.Latitude, 0.01);

        var core = (ISkyCamera)SkyCoreBase.Viewer!;
        // The altitude is that of the middle of the view, so a camera that looks at the ground
        // gives a negative number and fails.
        Assert.InRange(SkyUtils.Altitude(core.Forward, SkyCoreBase.Navigator!.Up(Sky.TimeProvider.Jd)), 0, 90);
    }

    /// <summary>A later start that lost its place asks for nothing else.</summary>
    [Fact]
    public void Without_the_intro_the_question_for_the_place_comes_alone()
    {
        // Has to be stored before Start, as the program decides during loading which panel it
        // opens.
        PreferencesEx.SetBool("AppSettings.ShowIntro", false);
        Start("Asia/Kolkata");
        Assert.IsType<LocationCheckerPanel>(Navigation.TopPanel);
        Press("Start in Kolkata");
        Settle();
        Assert.Equal(("Kolkata", "India"), Strip());
        Assert.Single(Navigation.OpenedStack);
    }

    [Fact]
    public void Whoever_has_a_place_is_asked_for_nothing()
    {
        UsualStart.Load();
        // One assignment sets both the preference and _hasPlace. The intro is still due, yet a
        // known place is enough to skip it and to clear the flag.
        PreferencesEx.SetBool("AppSettings.ShowIntro", _hasPlace = true);
        Wait();
        Assert.Null(Navigation.TopPanel);
        Assert.False(ShowIntro.Value);
    }

    /// <summary>With letters of 125 %, from a wide window to a narrow one and back.</summary>
    [Fact]
    public void Each_page_follows_the_edge_of_the_window()
    {
        Accessibility.SystemMultiplier = () => FontSizeAccessibility.MaxMultiplier;
        Start("Europe/Berlin");
        Follow("place");
        Press("Start in Berlin");
        _stage.Step(60);
        Follow("hints");
    }

    /// <summary>It is noon in the winter of Berlin.</summary>
    private static void AssertSunStandsOverTheHorizon()
    {
        var (viewer, navigator, jd) = (SkyCoreBase.Viewer!, SkyCoreBase.Navigator!, Sky.TimeProvider.Jd);
        var sun = ServiceInitializer.Instance<IObjects>()!.Sun!.GetDirection(viewer, jd, navigator);
        // Takes away the part of the direction that points up and leaves the foot of the sun on
        // the horizon. With up (0, 0, 1), the sun at (0.6, 0, 0.8) gives (0.6, 0, 0). This needs
        // an up of length 1.
        var onHorizon = sun - (navigator.Up(jd) * Vector3D.Dot(sun, navigator.Up(jd)));
        var (place, below) = (viewer.WorldToScreenCenteredPoint(sun), viewer.WorldToScreenCenteredPoint(onHorizon));
        // These points are measured from the middle of the screen with Y growing upwards, hence
        // the halves as limits.
        Assert.InRange(Math.Abs(place.X), 0, SkyScreen.Width / 2);
        Assert.True(below.Y > -SkyScreen.Height / 2 && place.Y > below.Y && place.Y < SkyScreen.Height / 2, $"{place.Y} over {below.Y}");
    }

    private void Follow(string page)
    {
        // The last size in the list is the 1000 x 700 of the start, so the texts can be compared
        // with these at the end.
        var first = Shown();
        foreach (var (width, height) in new[]
            { (1280, 800), (1000, 560), (900, 800), (700, 800), (500, 900), (500, 640), (700, 800), (1920, 1000), (1000, 700) })
        {
            _stage.Resize(width, height);
            _stage.Step(12);
            Save($"{page}-{width}-{height}");
            var shown = Shown();
            foreach (var (text, low, high) in shown)
            {
                Assert.False(text.EndsWith("...", StringComparison.Ordinal), $"{page} {width} x {height}: \"{text}\" is cut");
                Assert.True(low.X >= 0 && low.Y >= 0 && high.X <= width && high.Y <= height, $"{page} {width} x {height}: \"{text}\" leaves the window");
                // The smaller upper corner minus the larger lower one is the size of the overlap,
                // negative where the boxes are apart. Spans 0 to 100 and 90 to 200 share 10. Equal
                // texts are passed over, which also keeps a text from being compared with itself.
                Assert.DoesNotContain(shown, other => other.Text != text && Vector2.Min(high, other.High) - Vector2.Max(low, other.Low) is { X: > 2, Y: > 5 });
            }
        }

        // A letter's size may be another whole one.
        foreach (var (before, after) in first.Zip(Shown()))
            Assert.True(before.Text == after.Text && Vector2.Distance(before.Low, after.Low) < 3, $"{before} has become {after}");
    }

    /// <summary>
    /// Lists the visible texts of the top panel with their corners in pixels. It takes the string
    /// as displayed, because only there a cut shows as "...".
    /// </summary>
    private List<(string Text, Vector2 Low, Vector2 High)> Shown()
    {
        var texts = new List<SpriteText>();
        Navigation.TopPanel!.RootControl.SceneObject.All(texts, false);
        return [.. texts.Where(text => text.FinalAlpha > 0 && text.DisplayString.Length > 0)
            .Select(text => (text.DisplayString, text.ScreenMiddle - (text.PixelSize / 2), text.ScreenMiddle + (text.PixelSize / 2)))];
    }

    private void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), _stage.Picture().Encode(PictureFormat.Png));
    }

    /// <summary>
    /// The zone comes before loading, since the first page derives its offer from it:
    /// "Europe/Berlin" becomes "Start in Berlin".
    /// </summary>
    private void Start(string zone)
    {
        SetZone(zone);
        Scenes.Load("Boot");
        Wait();
    }

    /// <summary>Until the program's name has gone. Behind it no main screen may show that nobody has asked for yet.</summary>
    private void Wait()
    {
        Assert.True(_stage.StepUntil(() => SceneObject.FindAny<MainScreenControlsRoot>() != null, 20));
        _main = SceneObject.FindAny<MainScreenControlsRoot>()!;
        var isBare = false;
        // The condition also serves as a watch: it runs again while the stage steps, and isBare
        // keeps a single bad moment until the check below.
        Assert.True(_stage.StepUntil(() =>
        {
            // The full rate comes when the name begins to fade.
            isBare |= Engine.FrameRate == 60 && _main.SceneObject.Active && !_hasPlace;
            return Scenes.Loaded.Count == 2;
        }, 20));
        Assert.False(isBare);
        _stage.Step(2);
    }

    private static void SetZone(string? zone)
    {
        Environment.SetEnvironmentVariable("TZ", zone);
        // .NET keeps the local zone once it has read it, so the new variable would have no effect
        // without this.
        TimeZoneInfo.ClearCachedData();
    }

    private void Settle()
    {
        // Waits twice, because one panel's end can start the next transition, as when the intro
        // goes on after a city is chosen. The 30 frames give that one time to begin.
        Assert.True(_stage.StepUntil(() => !Navigation.IsTransitInProgress, 5));
        _stage.Step(30);
        Assert.True(_stage.StepUntil(() => !Navigation.IsTransitInProgress, 5));
    }

    /// <summary>
    /// Without the strip both names are null, so the comparison fails with a readable message
    /// instead of an exception.
    /// </summary>
    private static (string, string) Strip() =>
        SceneObject.FindAny<FastSettingsController>() is { } quick ? (quick.PlaceName!.Text, quick.PlaceCountry!.Text) : default;

    /// <summary>Clicks on what stands there to be read.</summary>
    private void Press(string title)
    {
        var texts = new List<SpriteText>();
        SceneObject.FindAll(texts);
        var text = texts.FirstOrDefault(it => it.Text == title && it.FinalAlpha > 0);
        Assert.True(text != null, $"Nowhere stands \"{title}\"");
        // The text's position counts from the middle of the screen and the click from its corner.
        // At 1000 x 700 a text at (0, 0) is clicked at (500, 350).
        var at = text.PixelPosition + (new Vector2(Screen.Width, Screen.Height) / 2);
        _stage.Click(at.X, at.Y);
    }
}
