using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A newcomer's first minute, through the real input.</summary>
public sealed class FirstStartTests : IDisposable
{
    private readonly string? _zone = Environment.GetEnvironmentVariable("TZ");
    private readonly Stage _stage = new(1000, 700) { SkipsPictures = true };
    private MainScreenControlsRoot _main = null!;
    private bool _hasPlace;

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
        Assert.True(ShowIntro.Value);
        _stage.Step(60);

        // The hints play with the real clock.
        Sky.TimeProvider.Jd += 100;
        _stage.Press(Key.Escape);
        _stage.Step(60);
        Assert.Equal((52.52, 13.41, true, false, true), (Math.Round(Place.Latitude, 2), Math.Round(Place.Longitude, 2),
            Sky.TimeProvider.Now, ShowIntro.Value, _main.SceneObject.Active));
        Assert.Single(Navigation.OpenedStack);
        Assert.Null(SceneObject.FindAny<IntroPanel>());
        Assert.Equal(("Berlin", "Germany"), Strip());
    }

    /// <summary>Search, choose, done: the intro goes on by itself, and in the southern sky there is something to see.</summary>
    [Fact]
    public void Another_city_is_found_within_ten_seconds()
    {
        Start("Europe/Berlin");
        var begin = Clock.Real;
        Press("Another place");
        Settle();
        Press(Localization.Localize("LOCATION_MODE_SEARCH"));
        Settle();
        _stage.Type("auckl");
        _stage.Step(20);
        Press("Auckland");
        Press(Localization.Localize("LOCATION_BUTTON_DONE"));
        Settle();
        Assert.True(Assert.IsType<IntroPanel>(Navigation.TopPanel).HintsPage.SceneObject.Active);
        _stage.Press(Key.Escape);
        Settle();
        Assert.InRange(Clock.Real - begin, 0, 10);
        Assert.Equal(-36.85, Place.Latitude, 0.01);

        var core = (ISkyCamera)SkyCoreBase.Viewer!;
        Assert.InRange(SkyUtils.Altitude(core.Forward, SkyCoreBase.Navigator!.Up(Sky.TimeProvider.Jd)), 0, 90);
    }

    /// <summary>A later start that lost its place asks for nothing else.</summary>
    [Fact]
    public void Without_the_intro_the_question_for_the_place_comes_alone()
    {
        PreferencesEx.SetBool("AppSettings.ShowIntro", false);
        Start("Asia/Calcutta");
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
        PreferencesEx.SetBool("AppSettings.ShowIntro", _hasPlace = true);
        Wait();
        Assert.Null(Navigation.TopPanel);
        Assert.False(ShowIntro.Value);
    }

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
        TimeZoneInfo.ClearCachedData();
    }

    private void Settle()
    {
        Assert.True(_stage.StepUntil(() => !Navigation.IsTransitInProgress, 5));
        _stage.Step(30);
        Assert.True(_stage.StepUntil(() => !Navigation.IsTransitInProgress, 5));
    }

    private static (string, string) Strip() =>
        SceneObject.FindAny<FastSettingsController>() is { } quick ? (quick.placeName!.Text, quick.placeCountry!.Text) : default;

    /// <summary>Clicks on what stands there to be read.</summary>
    private void Press(string title)
    {
        var texts = new List<SpriteText>();
        SceneObject.FindAll(texts);
        var text = texts.FirstOrDefault(it => it.Text == title && it.FinalAlpha > 0);
        Assert.True(text != null, $"Nowhere stands \"{title}\"");
        var at = text.position + (new Vector2(Screen.Width, Screen.Height) / 2);
        _stage.Click(at.X, at.Y);
    }
}
