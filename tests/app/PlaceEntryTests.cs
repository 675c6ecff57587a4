/*
 * Walks through the panels for choosing a place with simulated keys and clicks, and checks which
 * panel ends up on top, what the fields hold and which location is saved. The constructor starts
 * the program on a stage and waits for its scenes; xunit makes a new instance for each test case,
 * so the cases share no stage. Go opens a panel by its state, Click and Focus reach its controls,
 * and Write types into the field that has the focus. Go and Click come to rest before they return,
 * so that the next cast of TopPanel meets the new panel.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The ways from one screen for places to the next.</summary>
public sealed class PlaceEntryTests : IDisposable
{
    private readonly Stage _stage = new() { IsBlind = true };

    public PlaceEntryTests()
    {
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
    }

    private static NavigationManager Navigation => ServiceInitializer.Require<NavigationManager>();
    private static ILocationProvider Provider => ServiceInitializer.Require<ISkyCore>().LocationProvider;

    public void Dispose() => _stage.Dispose();

    /// <summary>By keyboard, from a city that nobody knows to coordinates as people copy them.</summary>
    [Fact]
    public void Who_finds_no_city_types_or_pastes_coordinates()
    {
        var navigation = Navigation;
        Go(new LocationPickPanelState(NavigationSource.Menu));
        // Kept to compare by reference at the end: saving must lead back to this very state, not
        // to a new one of the same kind.
        var pick = navigation.OpenedStack[^1];
        Click(((LocationPickPanel)navigation.TopPanel!).LocationPickControl!.SearchLocation!);
        _stage.Type("xyzzy");
        _stage.Step(5);
        Click(((LocationSearchPanel)navigation.TopPanel!).SearchControl!.Coordinates!);
        var control = ((LocationCoordinatePanel)navigation.TopPanel!).CoordinatesControl!;
        var (latitude, longitude) = (control.Coordinates.EditDDD[0], control.Coordinates.EditDDD[1]);

        // A book that is pasted by mistake stays out.
        Focus(latitude);
        Write(new('1', 10_000));
        Assert.InRange(latitude.Text.Length, 1, 200);

        // Tab selects what a field holds, so that one writes over it.
        Focus(latitude);
        Write("91");
        Assert.Equal(("Latitude goes up to 90 degrees.", false), (control.SaveText!.Text, control.SaveButton!.Enabled));
        // Latitude still has the focus, so Focus goes round the other fields and comes back with
        // "91" selected; the new text replaces it.
        Focus(latitude);
        Write("38.4436");
        Focus(longitude);
        Write("here");
        Assert.Equal("Write the longitude as a number, such as 7.3806 or 7.3806 E.", control.SaveText.Text);
        Focus(longitude);
        // The letter turns the sign: 7.3806 W is read as -7.3806.
        Write("7.3806 W");
        Assert.True(control.SaveButton.Enabled);
        Assert.Equal((38.4436, -7.3806), (control.Coordinates.GetLocation().Latitude, control.Coordinates.GetLocation().Longitude));

        Focus(longitude);
        // A pair pasted into the longitude field alone must fill both fields; the texts are
        // compared after the focus has moved on.
        Input.Clipboard = "-24.6275, -70.4042";
        _stage.Hold(Key.LeftControl);
        _stage.Press(Key.V);
        _stage.Release(Key.LeftControl);
        _stage.Step(3);
        Focus(control.Coordinates.EditDDD[2]);
        Assert.Equal(("-24.6275", "-70.4042"), (latitude.Text, longitude.Text));
        _stage.Press(Key.Return);
        Settle();
        Assert.Same(pick, navigation.OpenedStack[^1]);
        Assert.Equal((-24.6275, -70.4042), (Provider.CurrentLocation.Latitude, Provider.CurrentLocation.Longitude));
    }

    /// <summary>Coordinates in another zone are typed, the list of zones is looked at and left again.</summary>
    [Theory]
    [InlineData("America/New_York", "America/New_York")]
    [InlineData("Europe/London", "Asia/Tokyo")]
    public void A_zone_set_by_hand_outlasts_a_look_at_the_list(string zone, string expected)
    {
        // The place is 51.48 north on the zero meridian. New York's zone doesn't belong there, so
        // it counts as set by hand and stays; London's does, so it gives way to Tokyo's once the
        // coordinates are 35.68, 139.69.
        Provider.CurrentLocation = new(-1, null, null, zone, null, 51.48, 0, 50);
        Go(new LocationCoordinatePanelState(_ => { }, NavigationSource.Button));
        var control = ((LocationCoordinatePanel)Navigation.TopPanel!).CoordinatesControl!;
        Assert.Equal(zone, control.GetTimeZone());
        Focus(control.Coordinates.EditDDD[0]);
        Write("35.68");
        Focus(control.Coordinates.EditDDD[1]);
        Write("139.69");
        Assert.Equal(expected, control.GetTimeZone());
        Click(control.TimeZone.TimezoneButton!);
        Assert.IsType<LocationTimezonePanel>(Navigation.TopPanel);
        var time = control.TimeZone.TimeText!.Text;
        WallClock.Utc = WallClock.Utc.AddMinutes(90);
        Navigation.Back();
        Settle();
        Assert.Equal(expected, control.GetTimeZone());
        Assert.NotEqual(time, control.TimeZone.TimeText.Text);

        // It goes on while somebody reads.
        time = control.TimeZone.TimeText.Text;
        _stage.Step(1, 60);
        Assert.NotEqual(time, control.TimeZone.TimeText.Text);

        // Half of the day has more to say on some clocks, and the date makes room.
        control.TimeZone.SetState("Bogota", "Dec 24, 2026", "12:22 PM");
        _stage.Step();
        Assert.True(control.TimeZone.DateText!.BorderMax.X > control.TimeZone.TimeText.BorderMax.X + control.TimeZone.TimeText.RealTextWidth);
    }

    /// <summary>A usual laptop, 1366 x 768 with 150 %: the form is higher than its room.</summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.9f)]
    public void In_a_low_window_the_button_is_free(float share)
    {
        _stage.Resize(1366, 768, 1.5f);
        Go(new LocationPickPanelState(NavigationSource.Menu));
        Click(((LocationPickPanel)Navigation.TopPanel!).LocationPickControl!.ManualCoordinates!);
        var done = ((LocationCoordinatePanel)Navigation.TopPanel!).CoordinatesControl!.SaveButton!;
        // A share of 0.1 lies 0.4 of the height to one side of the middle, 0.9 as far to the
        // other, so anything that covers an edge of the button takes the click.
        _stage.Click(done.ScreenMiddle.X + (done.PixelSize.X / 4), done.ScreenMiddle.Y + ((share - 0.5f) * done.PixelSize.Y));
        Settle();
        Assert.IsType<LocationPickPanel>(Navigation.TopPanel);
    }

    [Fact]
    public void Return_in_a_dialog_leads_to_the_next_field_first()
    {
        ServiceInitializer.Require<ILocationAlertController>().SetCoordinates(Provider.CurrentLocation, null, null);
        _stage.Step(30);
        var dialog = SceneObject.FindAny<AlertLocationSetCoordinates>()!;
        Focus(dialog.Coordinates.EditDDD[0]);
        // The first field has the focus already, so the loop starts at the second; the dialog must
        // stay open until Return is pressed in the last.
        foreach (var next in dialog.Coordinates.EditDDD[1..])
        {
            _stage.Press(Key.Return);
            _stage.Step(3);
            Assert.Equal((true, true), (next.GetFocus(), dialog.IsOpened));
        }

        _stage.Press(Key.Return);
        _stage.Step(30);
        Assert.False(dialog.IsOpened);
    }

    [Fact]
    public void What_is_typed_while_the_search_for_a_city_opens_arrives_once()
    {
        Navigation.Open(new LocationSearchPanelState(_ => { }, NavigationSource.Button));
        var letters = 0;
        // Counts the letters typed during the transition too, and stops after three that found it
        // over. Only Type lets time pass here. A lost letter makes the text too short, one taken
        // twice too long.
        for (var after = 0; after < 3; letters++)
        {
            _stage.Type("a");
            if (!Navigation.IsTransitInProgress)
                after++;
        }

        Assert.Equal(new string('a', letters), ((LocationSearchPanel)Navigation.TopPanel!).SearchControl!.EditText!.Text);
    }

    private void Go(IPanelState state)
    {
        Navigation.Open(state);
        Settle();
    }

    private void Settle() => _stage.ComeToRest(3, 3);

    private void Click(Control control)
    {
        _stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);
        Settle();
    }

    private void Focus(EditText field)
    {
        // Presses Tab at least once, even if the field has the focus, because arriving by Tab
        // selects the old text. The field must be reachable by Tab, or the loop doesn't end.
        do
            _stage.Press(Key.Tab);
        while (!field.GetFocus());
    }

    private void Write(string text)
    {
        _stage.Type(text);
        _stage.Step(3);
    }
}
