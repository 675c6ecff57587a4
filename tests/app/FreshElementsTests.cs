/*
 * Checks what becomes of satellites whose orbits are too old, and what changes when new ones come.
 * The constructor sets the clock, starts the program and fetches the station, so each test begins
 * with a running sky. Using the station or searching for satellites sets the preference behind
 * IsWanted, and Arrive then plays the delivery by writing a file and having the loader read it.
 * The tests watch how notice, card, list and clock react without further clicks.
 */
using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The orbits that came with the program are a month old, and a list of new ones arrives.</summary>
public sealed class FreshElementsTests : IDisposable
{
    private const int Station = 25544;

    private readonly Stage _stage = new() { IsBlind = true };
    private readonly NavigationManager _navigation;
    private readonly Satellite _station;

    public FreshElementsTests()
    {
        WallClock.Utc = new DateTime(2026, 12, 23, 12, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        _navigation = ServiceInitializer.Require<NavigationManager>();
        _station = ServiceInitializer.Require<IObjects>().SkyObject<Satellite>(SkyObjectType.Satellite, Station)!;
    }

    private static bool IsWanted => PreferencesEx.GetInt("SatelliteElements.Wanted") != 0;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_sky_turns_to_the_chosen_station_without_a_second_click()
    {
        var viewer = (SkyViewer)SkyCoreBase.Viewer!;
        var notices = new List<InfoNotice>();
        ServiceInitializer.Require<ISelector>().Select(_station);
        _stage.Step(60);
        SceneObject.FindAll(notices);
        // With its old orbit the station can be chosen but not shown, so exactly one notice
        // appears and new elements are asked for.
        Assert.Contains("can’t be shown", Assert.Single(notices).Message);
        Assert.True(IsWanted);
        Arrive();
        Assert.True(_stage.StepUntil(() => !ServiceInitializer.Require<IInfoNoticeController>().IsShowing));
        _stage.Step(120);
        var clock = ServiceInitializer.Require<ISkyCore>().TimeProvider;
        var sight = _station.GetDirection(viewer, clock.Jd, ServiceInitializer.Require<ISkyCore>().Navigator);
        // The angle between the line of sight and the middle of the view, in degrees: the camera
        // has to have turned to the station by itself.
        Assert.InRange(Vector3D.Angle(sight, viewer.Forward) * 180 / Math.PI, 0, 5);
    }

    /// <summary>It limits the sky's clock to the days for which its orbit is known, and stays chosen while they pass.</summary>
    [Fact]
    public void The_present_goes_on_after_the_days_of_the_chosen_station()
    {
        Arrive();
        ServiceInitializer.Require<ISelector>().Select(_station);
        var clock = ServiceInitializer.Require<ISkyCore>().TimeProvider;
        // Shows that the limit is in force and less than ten days away, so the twelve days below
        // surely pass it.
        Assert.True(_stage.StepUntil(() => clock.MaxJd < clock.NowJd + 10));
        WallClock.Utc += TimeSpan.FromDays(12);
        _stage.Step(60);
        // The clock has to follow the present beyond the limit instead of stopping there.
        Assert.Equal((true, TimeUtils.GetNowJD()), (clock.Now, clock.Jd));
        Assert.True(ServiceInitializer.Require<IInfoNoticeController>().IsShowing);
    }

    [Fact]
    public void The_open_card_has_its_passes_at_once()
    {
        Assert.False(IsWanted);
        _navigation.Open(new ObjectInfoCardState(_station, NavigationSource.Item) { TabName = "2" });
        Settle();
        var passes = ((ObjectInfoCard)_navigation.TopPanel!).EventsTab.Passes.PassesList;
        Assert.Equal((PassesListMessage.NoValidPasses, true), (passes.Message, IsWanted));
        Arrive();
        Assert.True(_stage.StepUntil(() => passes.Message != PassesListMessage.NoValidPasses));
        // A fresh orbit need not bring a visible pass, so an empty list is accepted if its message
        // says just that.
        Assert.True(passes.ItemCount(0) > 0 || passes.Message == PassesListMessage.NoVisiblePasses);
    }

    [Fact]
    public void Tonights_satellites_are_looked_for_again()
    {
        Click(SceneObject.FindAny<MainButtonsBar>()!.VisibleTonightButton);
        var tonight = (VisibleTonightView)_navigation.TopPanel!;
        Click(tonight.SettingsControl.DateBar.OpenGridDots!);
        // Opening the view and its settings asks for nothing yet; only the choice of satellites
        // does.
        Assert.False(IsWanted);
        Click(tonight.SettingsControl.Settings.Satellite);
        Assert.True(_stage.StepUntil(() => tonight.EmptyBlock.IsRunning));
        Assert.Equal((true, Localization.Localize("TONIGHT_EMPTY_OLD_ORBITS")), (IsWanted, tonight.EmptyText.Text));
        Arrive();
        Assert.True(_stage.StepUntil(() => tonight.VisibleTonightList.IsRunning));
    }

    [Fact]
    public void Who_is_without_a_network_gets_them_when_it_is_back()
    {
        var asked = 0;
        // Attempts are counted by the line each failed one leaves in the log. The handler is taken
        // off at the end so that it does not count for later tests.
        Log.Written += Count;
        Network.InternetChecker.IsConnected = static () => false;
        ServiceInitializer.Require<ISelector>().Select(_station);
        _stage.Step(60);
        // Offline the wish is kept, but no attempt is made.
        Assert.Equal((true, 0), (IsWanted, asked));
        Network.InternetChecker.IsConnected = static () => true;
        WallClock.Utc += TimeSpan.FromMinutes(11);
        // 244 steps of 0.25 come to 61 seconds, on top of the eleven minutes by which the wall
        // clock was moved.
        _stage.Step(4 * 61, 0.25);
        Assert.True(_stage.StepUntil(() => asked == 1));
        Log.Written -= Count;

        void Count(LogLevel level, string line, string stack) => asked += line.Contains("brought no elements") ? 1 : 0;
    }

    private void Click(Control control)
    {
        _stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);
        Settle();
        _stage.Step(30);
    }

    private void Settle() => _stage.ComeToRest(3, 10);

    /// <summary>The same orbit, measured four weeks later.</summary>
    private void Arrive()
    {
        // Characters 18 to 31 of the first line hold the epoch: two digits of the year, then the
        // day with its fraction. 26329.5 becomes 26357.5. The sum must stay within the year, as
        // the day does not carry over into it.
        var (line, day) = (_station.Tle1, double.Parse(_station.Tle1.AsSpan(18, 14), CultureInfo.InvariantCulture) + 28);
        // The format keeps the field 14 characters wide, so the columns behind it stay in place.
        // The last character, the old checksum, is dropped.
        var text = line[..18] + day.ToString("00000.00000000", CultureInfo.InvariantCulture) + line[32..^1];
        // The checksum is the sum of the digits, with 1 for each minus sign, modulo 10. It has to
        // be made anew because the epoch has changed.
        text += text.Sum(static sign => char.IsAsciiDigit(sign) ? sign - '0' : sign == '-' ? 1 : 0) % 10;
        File.WriteAllLines(Path.Combine(Folders.Persistent, "satellites.tle"), ["ISS", text, _station.Tle2]);
        // Comes after the file is written, since the loader is to find the new lines there.
        ServiceInitializer.Require<IObjects>().SatellitesLoader!.InitialLoad();
    }
}
