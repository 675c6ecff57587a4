/*
 * Tests the panels in which a place or a time zone is chosen, and the naming and sorting of zones.
 * The running program is shared by the class; the constructor begins it anew for each test and
 * Dispose ends it. Open builds a single panel from its template, outside the usual navigation, and
 * the tests then work its controls directly, by setting texts and calling click handlers. What
 * they choose shows in a callback or in the sky's LocationProvider.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class PlaceChoiceTests : IClassFixture<RunningProgram>, IDisposable
{
    private readonly RunningProgram _program;
    private readonly Stage _stage;

    public PlaceChoiceTests(RunningProgram program) => (_program, _stage) = (program, program.Begin());

    private static ILocationProvider Provider => ServiceInitializer.Instance<ISkyCore>()!.LocationProvider;

    public void Dispose() => _program.End();

    [Fact]
    public void A_city_is_found_by_the_beginning_of_a_word()
    {
        Location? chosen = null;
        var search = Open<LocationSearchPanel>(new LocationSearchPanelState(place => chosen = place, NavigationSource.Button)).SearchControl!;
        // Both names must be among the results; others may be there too.
        Assert.Empty(new[] { "New York City", "York" }.Except(Find("york")));
        // "okyo" stands inside Tokyo but begins no word, so the list stays empty and says so.
        Assert.Empty(Find("okyo"));
        Assert.True(search.NothingFound!.SceneObject.Active);
        // Its numbered districts are no towns.
        Assert.Equal(["Zurich", "Lake Zurich"], Find("zurich"));
        Assert.False(search.NothingFound.SceneObject.Active);

        // What has just this name comes first, the best known before all.
        foreach (var (text, city) in (ReadOnlySpan<(string, string)>)
            [("Paris", "Paris, France"), ("rome", "Rome, Italy"), ("Tokyo", "Tokyo, Japan"), ("saint denis", "Saint-Denis, France"),
                ("mun", "Munich, Germany"), ("München", "Munich, Germany"), ("munchen", "Munich, Germany"), ("Wien", "Vienna, Austria"),
                ("roma", "Rome, Italy"), ("Praha", "Prague, Czechia"), ("Geneva", "Geneva, Switzerland"), ("東京", "Tokyo, Japan"),
                ("cadiz", "Cadiz, Spain"), ("venice", "Venice, Italy"), ("odesa", "Odesa, Ukraine"),
                // Many languages know them, though namesakes have more people.
                ("bethlehem", "Bethlehem, Palestine"), ("valencia", "Valencia, Spain"), ("reading", "Reading, United Kingdom"),
                ("santa fe", "Santa Fe, New Mexico, United States"),
                // Harare was called so; Mexico has a namesake in the Philippines.
                ("salisbury", "Salisbury, United Kingdom"), ("mexico", "Mexico City, Mexico"),
                // Few people write the saint out.
                ("st gallen", "St. Gallen, Switzerland"), ("st. petersburg", "Saint Petersburg, Russia"), ("saint louis", "St. Louis, United States"),
                // With the country behind it, or what isn't the name of one.
                ("Cordoba, Spain", "Córdoba, Spain"), ("cordoba argentina", "Córdoba, Argentina"), ("paris, ", "Paris, France"),
                ("london, uk", "London, United Kingdom"),
                // Without the comma, in part, or in short.
                ("london england", "London, United Kingdom"), ("new york ny", "New York City, United States"), ("palma de mallorca", "Palma, Spain"),
                ("reggio emilia", "Reggio nell'Emilia, Italy"), ("reggio di calabria", "Reggio Calabria, Italy"),
                ("aquila", "L'Aquila, Italy"), ("ft. worth tx", "Fort Worth, United States"),
                ("mt pleasant", "Mount Pleasant, South Carolina, United States"),
                // With another article, or by its initials.
                ("la coruna", "A Coruña, Spain"), ("el ferrol", "Ferrol, Spain"), ("den bosch", "'s-Hertogenbosch, Netherlands"),
                ("nyc", "New York City, United States")])
        {
            Find(text);
            // Makes the first row of the result without scrolling to it. The test owns the row and
            // destroys it below, since the list does not know of it.
            var first = (ListItem)search.LocationList!.CreateItem(0, 0)!;
            // Title and comment are compared together: "mun" gives "Munich" and "Germany", and
            // where the country is not enough, the comment also names the region, as in "New
            // Mexico, United States".
            Assert.Equal(city, $"{first.Title}, {first.Comment}");
            first.SceneObject.Destroy();
        }

        // Where a country has several of one name, each tells where it lies.
        Find("springfield");
        var springfields = Enumerable.Range(0, search.LocationList!.ItemCount(0)).Select(i => (ListItem)search.LocationList.CreateItem(0, i)!).ToList();
        // Eleven different comments, so that the rows called Springfield can be told apart.
        Assert.Equal(11, springfields.Where(row => row.Title == "Springfield").Select(row => row.Comment).Distinct().Count());
        // This name occurs once in the country, so the country alone will do.
        Assert.Equal("United States", springfields.Find(row => row.Title == "Springfield Gardens")!.Comment);
        springfields.ForEach(row => row.SceneObject.Destroy());

        // By its country.
        var iceland = Find("iceland");
        Assert.Equal(19, iceland.Count);
        // Nothing is chosen yet; typing alone must not allow saving.
        Assert.False(search.SaveButton!.Enabled);
        // The position in the titles serves as the row number, which works because Find keeps the
        // order of the rows.
        search.LocationList!.OnItemClick(0, iceland.IndexOf("Reykjavík"));

        // It stays chosen while it is out of the list.
        Find("zurich");
        // The list now shows only places for "zurich", yet saving must give Reykjavík.
        search.SaveButton.OnButtonClick!(search.SaveButton);
        Assert.Equal("Reykjavík", chosen?.Name);

        // But who cancels has changed their mind.
        search.Cancel!.OnButtonClick!(search.Cancel);
        _stage.Step(3);
        // Cancelling empties the search, so the long list is back, and it drops the choice, so
        // there is nothing to save.
        Assert.Equal((true, false), (search.LocationList.ItemCount(0) > 1000, search.SaveButton.Enabled));

        Provider.CurrentLocation = chosen!;
        _stage.Step(2);
        var (jd, navigator) = (ServiceInitializer.Instance<ITimeManager>()!.Jd, SkyCoreBase.Navigator!);
        // The celestial pole stands as high above the horizon as the latitude says, so about 64.1
        // degrees proves that the sky is now seen from Reykjavík.
        Assert.Equal(64.1, SkyUtils.Altitude(SkyUtils.RaDecToWorld(0, 90), navigator.Up(jd)), 0.2);

        // Types the text, gives the list three steps to filter, and returns the titles in order.
        // Each row is made only to read its title and is destroyed at once, or they would pile up
        // in the scene.
        List<string> Find(string text)
        {
            search.EditText!.Text = text;
            _stage.Step(3);
            return [.. Enumerable.Range(0, search.LocationList!.ItemCount(0)).Select(i => search.LocationList.CreateItem(0, i)).OfType<ListItem>().Select(row =>
            {
                var title = row.Title;
                row.SceneObject.Destroy();
                return title;
            })];
        }
    }

    [Fact]
    public void Of_no_place_nothing_is_told()
    {
        // A location made without values means that no place is set.
        Provider.CurrentLocation = new();
        var pick = Open<LocationPickPanel>(new LocationPickPanelState(NavigationSource.Menu)).LocationPickControl!;
        Assert.Equal(["Place not set"], Texts());
        var above = pick.PixelPosition.Y;
        pick.UpdateLocation(new(-24.6275, -70.4042, 2635, "America/Santiago", Location.Type.User));
        _stage.Step(2);
        Assert.Equal(9, Texts().Count);
        // The details take more room than the single line did, so the control must have moved by
        // more than 100 pixels.
        Assert.True(pick.PixelPosition.Y < above - 100);

        // Counts only labels that are active, since the ones for missing details may exist but be
        // hidden.
        List<string> Texts()
        {
            var all = new List<SpriteText>();
            pick.LocationInfo!.SceneObject.All(all);
            return [.. all.Where(text => text.SceneObject.ActiveInHierarchy).Select(text => text.Text)];
        }
    }

    /// <summary>As low as a usual notebook's window at 150 %.</summary>
    [Fact]
    public void The_round_button_lies_below_the_ways_to_a_place()
    {
        _stage.Resize(911, 512);
        Provider.CurrentLocation = new(-24.6275, -70.4042, 2635, "America/Santiago", Location.Type.User);
        var last = Open<LocationPickPanel>(new LocationPickPanelState(NavigationSource.Menu)).LocationPickControl!.ManualCoordinates!;
        var round = SceneObject.FindAny<MainScreenControlsRoot>()!.FloatingButton;
        // Y grows upwards here. The lower edge of the last button has to lie at or above the upper
        // edge of the round one, and within the window's height of 512.
        Assert.InRange(last.ScreenMiddle.Y - (last.PixelSize.Y / 2), round.ScreenMiddle.Y + (round.PixelSize.Y / 2), 512);
    }

    /// <summary>A reminder that is followed from the sky beside it leads there.</summary>
    [Fact]
    public void The_screen_of_the_place_tells_where_the_sky_is_seen_from()
    {
        Provider.CurrentLocation = new(-24.6275, -70.4042, 2635, "America/Santiago", Location.Type.User);
        var info = Open<LocationPickPanel>(new LocationPickPanelState(NavigationSource.Menu)).LocationPickControl!.LocationInfo!;
        Provider.CurrentLocation = new(7, "Hilo", "hilo", "Pacific/Honolulu", "US", 19.7, -155.1, 10);
        // There is no step in between: the panel must follow the change of the provider at once.
        Assert.Equal(("Hilo", PlaceText.Latitude(19.7)), (info.Title!.Text, info.Latitude!.Right!.Text));
    }

    [Fact]
    public void A_machine_that_does_not_know_its_place_changes_none()
    {
        var home = new Location(-24.6275, -70.4042, 2635, "America/Santiago", Location.Type.User);
        Provider.CurrentLocation = home;
        var pick = Open<LocationPickPanel>(new LocationPickPanelState(NavigationSource.Menu)).LocationPickControl!;
        // With a place of the type User, the button for coordinates is off and the one for the
        // search is on.
        Assert.Equal((false, true), (pick.ManualCoordinates!.Enabled, pick.SearchLocation!.Enabled));
        pick.CurrentLocation!.OnButtonClick!(pick.CurrentLocation);
        _stage.Step(50);
        // A failed attempt must leave both the place and the setting for using the device as they
        // were.
        Assert.Equal((home, false), (Provider.CurrentLocation, Provider.UseDeviceLocation));
        var notices = new List<InfoNotice>();
        SceneObject.FindAll(notices);
        // An alpha of 1 means that the notice has come in fully after the 50 steps.
        Assert.Equal((1, Localization.Localize("INFO_NOTICE_LOCATION_UNKNOWN")), (Assert.Single(notices).FinalAlpha, notices[0].Message));

        // The one of the panel speaks of the other ways, and leaves all of them free.
        ServiceInitializer.Instance<IInfoNoticeController>()!.Hide(InfoNoticeType.MainScreen, notices[0].Message, true);
        _stage.Step(20);
        // FindAll fills the list afresh, so the notice hidden before is no longer in it.
        SceneObject.FindAll(notices);
        Assert.Equal(InfoNoticeType.ButtonDescription, Assert.Single(notices).InfoNoticeType);
        // Two boxes do not overlap if their middles are at least half the sum of their heights
        // apart: with heights of 44 and 56 at scale 1, that is 50 pixels.
        foreach (var way in new[] { pick.CurrentLocation, pick.SearchLocation, pick.ManualCoordinates })
            Assert.True(Math.Abs(way.PixelPosition.Y - notices[0].PixelPosition.Y) >= (way.DesignSize.Y + notices[0].DesignSize.Y) * way.PixelScale / 2);

        // Latitude, longitude and altitude, separated by spaces. Once the file is there, the same
        // button finds the place and marks it as GPS.
        File.WriteAllText(Path.Combine(Folders.Persistent, "position.txt"), "64.1355 -21.8954 37");
        pick.CurrentLocation.OnButtonClick(pick.CurrentLocation);
        _stage.Step(5);
        Assert.Equal((64.1355, Location.Type.GPS), (Provider.CurrentLocation.Latitude, Provider.CurrentLocation.Kind));

        // On the next screen it would lie over the buttons.
        pick.SceneObject.Active = false;
        _stage.Step(2);
        SceneObject.FindAll(notices);
        Assert.Empty(notices);
    }

    [Fact]
    public void Time_zones_are_known_by_region_name_and_offset()
    {
        var picked = "";
        var panel = Open<LocationTimezonePanel>(new LocationTimezonePanelState(zone => picked = zone, "Asia/Kolkata", NavigationSource.Button));
        var list = panel.TimezoneControl!.TimezoneList!;
        Assert.Contains("Kolkata", Shown());
        list.OnTextChanged("+5");
        list.OnItemClick(0, 0);
        // Zones named Etc/GMT have the opposite sign by convention: Etc/GMT-5 is five hours ahead
        // of UTC, which is what "+5" asks for.
        Assert.Equal("Etc/GMT-5", picked);
        list.OnTextChanged("5:45");
        _stage.Step(2);
        // The old spelling is a zone too.
        Assert.Equal(["Kathmandu", "Katmandu"], Shown().Order());

        // By the name in any language that the user may know, and without accents.
        Localization.ActiveLanguage = "de";
        // The German name, the English name, a name without its accent, an English name with
        // another German spelling, and an offset. Each must lead to a single zone, shown by its
        // German name.
        foreach (var (text, name) in new[] { ("Wien", "Wien"), ("vienna", "Wien"), ("Zurich", "Zürich"), ("kolkata", "Kalkutta"), ("UTC-9:30", "Marquesas") })
        {
            list.OnTextChanged(text);
            _stage.Step(2);
            Assert.Equal([name], Shown());
        }

        Assert.False(list.NothingFound!.SceneObject.Active);
        list.OnTextChanged("Wienn");
        Assert.True(list.NothingFound.SceneObject.Active);

        // Looks only at rows that are visible now; entries without a row fall out.
        IEnumerable<string> Shown() => list.VisibleItems.Values.OfType<ListItem>().Select(row => row.Title);
    }

    /// <summary>
    /// The first slash stays between region and place, a further one becomes a comma, and
    /// underscores become spaces. The sign of Etc zones is turned round, so "GMT+5" reads "GMT−5",
    /// and a name without a slash stays as it is.
    /// </summary>
    [Theory]
    [InlineData("Indian/Maldives", "Indian Ocean/Maldives")]
    [InlineData("America/Argentina/Buenos_Aires", "America/Argentina, Buenos Aires")]
    [InlineData("Etc/GMT+5", "GMT/GMT−5")]
    [InlineData("EST5EDT", "EST5EDT")]
    public void A_zone_has_a_readable_name(string id, string name) => Assert.Equal(name, LocationTimezoneList.FormatFullName(id));

    /// <summary>
    /// Minutes are written only if there are some, and the hour is cut towards zero: -3.5 is
    /// "−3:30", not "−4:30". Zero has a plus.
    /// </summary>
    [Theory]
    [InlineData(5.5, "UTC+5:30")]
    [InlineData(-3.5, "UTC−3:30")]
    [InlineData(0, "UTC+0")]
    public void Halves_of_hours_are_written_out(double hours, string text) => Assert.Equal(text, LocationTimezoneList.FormatOffset(TimeSpan.FromHours(hours)));

    [Fact]
    public void Zones_with_one_name_are_one_only_where_the_clocks_agree()
    {
        var offsets = new Dictionary<string, TimeSpan>
        {
            ["Asia/Istanbul"] = TimeSpan.FromHours(3),
            ["Europe/Istanbul"] = TimeSpan.FromHours(3),
            ["Australia/West"] = TimeSpan.FromHours(8),
            ["Brazil/West"] = TimeSpan.FromHours(-4),
        };
        // Both Istanbuls are at +3, so one remains, the first. The two called West are twelve
        // hours apart, so both must stay.
        Assert.Equal(["Asia/Istanbul", "Australia/West", "Brazil/West"], LocationTimezoneList.SortTimeZones(offsets.Keys, id => offsets[id]));
    }

    /// <summary>
    /// Abbreviations such as ROC and W-SU are left out in both languages, while "Japan" stays in
    /// English only.
    /// </summary>
    [Theory]
    [InlineData("en", "Asia/Tokyo Japan UTC")]
    [InlineData("ru", "Asia/Tokyo UTC")]
    public void Zones_have_names_that_people_read(string language, string expected)
    {
        var before = Localization.ActiveLanguage;
        Localization.ActiveLanguage = language;
        // The offsets are all zero here, so they cannot be what decides which zones remain.
        Assert.Equal(expected.Split(' '), LocationTimezoneList.SortTimeZones(["Asia/Tokyo", "Japan", "ROC", "UTC", "W-SU"], static _ => default));
        // The language is shared by the whole program, so it is put back for the tests that
        // follow.
        Localization.ActiveLanguage = before;
    }

    /// <summary>
    /// Creates the panel under the interface and gives it its state with an empty callback, then
    /// lets five steps pass. The template is found by the name of the type, so T must be called
    /// like its template.
    /// </summary>
    private T Open<T>(IPanelState state) where T : Panel, INavigationPanel
    {
        // It stays open, and the place that is chosen in it.
        _program.Spoil();
        var panel = TemplateParts.Create<T>($"Templates/Panels/{typeof(T).Name}", SceneObject.FindAny<BaseInterface>()!.SceneObject)!;
        panel.SetState(state, () => { });
        _stage.Step(5);
        return panel;
    }
}
