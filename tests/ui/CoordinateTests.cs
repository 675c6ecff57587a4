/*
 * Checks an entry for coordinates: what it shows for a place, which place it gives back, and how
 * CoordinateText reads free text. The constructor builds one entry on a stage that isn't drawn,
 * and its TextChanged keeps the latest verdict in _isUsable. Tests fill it with Show, edit it
 * through Type and Choose, and ask GetLocation. The rule behind many of them is that rounded text
 * must not leak into a place nobody has edited.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public sealed class CoordinateTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800, draw: false);
    private readonly CoordinateControl _entry;
    private bool _isUsable;

    public CoordinateTests()
    {
        Dispatcher.Instance!.Ensure();
        // The value is dropped; only the access counts, and it comes before the entry is made.
        _ = Orientation.Instance;
        _entry = CoordinateTemplates.AddEntry<CoordinateValidatorDMS>(BaseInterface.Create<BaseInterface>().SceneObject, 0);
        _entry.TextChanged = valid => _isUsable = valid;
        _stage.Step(2);
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>Both are the nearest: none shows 60 minutes or seconds, or a zero with a sign.</summary>
    [Theory]
    [InlineData(55.75583, "55.7558", "55 45 21", "0")]
    [InlineData(-33.8688, "-33.8688", "33 52 8", "1")]
    [InlineData(89.99999, "90", "90 0 0", "0")]
    [InlineData(0.0003, "0.0003", "0 0 1", "0")]
    [InlineData(-0.00001, "0", "0 0 0", "1")]
    public void A_latitude_reads_the_same_in_both_ways(double latitude, string decimals, string parts, string side)
    {
        // For 55.75583 the rest of .75583 is 45.35 minutes, and .35 minutes are 21 seconds.
        // 89.99999 is rounded as a whole, so it carries over to 90 0 0. The tiny negative one
        // loses its sign in the texts but keeps the side "1", the negative one.
        Show(new(latitude, 0, 0));
        Assert.Equal(decimals, _entry.EditDDD[0].Text);
        Assert.Equal(parts, string.Join(' ', _entry.EditDMS[..3].Select(field => field.Text)));
        Assert.Equal(side, ((CoordinateSectionDMS)_entry.Latitude.DmsSection).SideTabs!.Selected);
        // Exactly equal, not rounded to what the fields show.
        Assert.Equal(latitude, _entry.GetLocation().Latitude);
    }

    [Fact]
    public void Decimals_have_the_sign_of_the_language()
    {
        Localization.ActiveLanguage = "de";
        Show(new(-33.8688, 151.2, 0));
        Assert.Equal(("-33,8688", "151,2"), (_entry.EditDDD[0].Text, _entry.EditDDD[1].Text));
        Type(_entry.EditDDD[0], "-33,5");
        Assert.Equal((-33.5, 151.2), (_entry.GetLocation().Latitude, _entry.GetLocation().Longitude));
    }

    [Fact]
    public void Only_what_was_typed_changes_the_place()
    {
        // More decimals than the four that are shown, so any reading back from the text would be
        // noticed.
        Show(new(-24.62754321, -70.40421234, 2635));
        Type(_entry.EditDDD[2], "1000");
        var place = _entry.GetLocation();
        Assert.Equal((-24.62754321, -70.40421234, 1000), (place.Latitude, place.Longitude, place.Altitude));

        // What is taken back doesn't either.
        Type(_entry.EditDDD[0], "48.137");
        Assert.Equal(48.137, _entry.GetLocation().Latitude);
        // This is the text first shown for the place. Typing it again brings back all decimals,
        // not -24.6275.
        Type(_entry.EditDDD[0], "-24.6275");
        Assert.Equal(-24.62754321, _entry.GetLocation().Latitude);

        // In the other way of writing, west stands first.
        Choose(_entry.TabControl, "1");
        Assert.Equal("70 24 15", string.Join(' ', _entry.EditDMS[3..6].Select(field => field.Text)));
        Type(_entry.EditDMS[3], "71");
        // 71 + 24/60 + 15/3600, negative because the side is still west.
        Assert.Equal(-71.4041667, _entry.GetLocation().Longitude, 1e-6);
        Choose(((CoordinateSectionDMS)_entry.Longitude.DmsSection).SideTabs!, "1");
        Assert.Equal(71.4041667, _entry.GetLocation().Longitude, 1e-6);
        Assert.Equal(-24.62754321, _entry.GetLocation().Latitude);
    }

    [Theory]
    [InlineData("90.1", false)]
    [InlineData("", false)]
    [InlineData("north", false)]
    [InlineData("-90", true)]
    [InlineData("-90,0", true)]
    public void What_is_no_latitude_stays_and_is_told(string text, bool isUsable)
    {
        Show(new(10, 20, 30));
        Type(_entry.EditDDD[0], text);
        Assert.Equal((isUsable, text), (_isUsable, _entry.EditDDD[0].Text));
        // The text is left as typed, yet a refused one doesn't reach the place, which keeps its
        // latitude of 10.
        Assert.Equal(isUsable ? -90 : 10, _entry.GetLocation().Latitude);
    }

    [Theory]
    [InlineData(-430)]
    [InlineData(8849)]
    public void The_lowest_shore_and_the_highest_summit_are_places_in_feet_too(double metres)
    {
        // 8849 metres are about 29,032 feet, so the limits must be converted along with the
        // number.
        _entry.SetState(new(31.5, 35.5, metres), FormatUtils.M2FT, "ft", null);
        Assert.True(_isUsable);
    }

    /// <summary>
    /// Letters decide which number is which, so a pair may begin with the longitude; without them
    /// latitude comes first. "38,4436" is one number with a decimal comma, not a pair. Where
    /// decimals are followed by the same place in brackets, the decimals count: -7.38, not
    /// -7.380556. A letter of the other axis or a latitude beyond 90 gives null.
    /// </summary>
    [Theory]
    [InlineData("7.3806 W", null, -7.3806)]
    [InlineData("7,3806w", null, -7.3806)]
    [InlineData("-7.38º (7º22'50\" W)", null, -7.38)]
    [InlineData("W 7° 22' 50.16\"", null, -7.3806)]
    [InlineData("7.3806 N", null, null)]
    [InlineData("7.3806 X", null, null)]
    [InlineData("38.4436, -7.3806", 38.4436, -7.3806)]
    [InlineData("38.4436,-7.3806", 38.4436, -7.3806)]
    [InlineData("38,4436 -7,3806", 38.4436, -7.3806)]
    [InlineData("38,4436; -7,3806", 38.4436, -7.3806)]
    [InlineData("38°26'36.96\"N 7°22'50.16\"W", 38.4436, -7.3806)]
    [InlineData("7.3806 W, 38.4436 N", 38.4436, -7.3806)]
    [InlineData("38,4436", null, 38.4436)]
    [InlineData("138.4436, -7.3806", null, null)]
    public void A_longitude_is_read_as_people_write_it(string text, double? latitude, double? longitude)
    {
        // The pattern doesn't match null, so a text that is no pair ends in the null branch.
        Assert.Equal(latitude, CoordinateText.ReadPair(text) is var (first, _) ? Math.Round(first, 6) : null);
        Assert.Equal(longitude, CoordinateText.Read(text, isLongitude: true) is { } read ? Math.Round(read, 6) : null);
    }

    [Theory]
    [InlineData("35.68 南")]
    [InlineData("35.68 S")]
    public void Japanese_signs_are_read_like_the_letters(string text)
    {
        Localization.ActiveLanguage = "ja";
        Assert.Equal(-35.68, CoordinateText.Read(text, isLongitude: false));
    }

    private void Show(Location place)
    {
        _entry.SetState(place, 1, "m", null);
        _stage.Step(3);
    }

    /// <summary>
    /// The keyboard is turned to the field before the text is set, so that it counts as typed and
    /// not as shown. The steps let the entry take it in.
    /// </summary>
    private void Type(EditText field, string text)
    {
        field.TurnKeyboard(true);
        field.Text = text;
        _stage.Step(2);
    }

    /// <summary>
    /// Positions count from the middle of the screen of 1280 x 800, clicks from its corner, hence
    /// the shift. The 30 steps give the change of tabs time to end.
    /// </summary>
    private void Choose(AnimatedTabControl tabs, string name)
    {
        var at = tabs.Elements[name].PixelPosition + new Vector2(640, 400);
        _stage.Click(at.X, at.Y);
        _stage.Step(30);
    }
}
