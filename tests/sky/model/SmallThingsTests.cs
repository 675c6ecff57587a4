/*
 * Covers four small and separate things: which icon an object gets, how a temperature is written,
 * how the two halves of a link become a kind and a number, and how Santa moves through one round.
 * Only the icons need registered services and picture files; the formatter and the converter are
 * called directly, and Santa needs the stage's clock to be stepped before each update.
 */
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Formatters;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Icons, units, and the moments at which events are shown.</summary>
public sealed class SmallThingsTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Objects_have_their_icons()
    {
        Assert.SkipUnless(Folders.Locate("Search/Stars/GV.png") != null, "The pictures aren't built yet.");
        var provider = new SkyObjectsDataProvider();
        ServiceInitializer.RegisterInstance(provider);
        var objects = new Objects();
        ServiceInitializer.RegisterInstance<IObjects>(objects);
        objects.Initialize();
        var icons = new BaseSkyObjectIconLoader();
        foreach (var type in (ReadOnlySpan<SkyObjectType>)[SkyObjectType.Star, SkyObjectType.Asteroid,
            SkyObjectType.Comet, SkyObjectType.MeteorShower, SkyObjectType.Satellite])
            Assert.NotNull(icons.Icon(objects.SkyObjects(type).First()));
        // Sun, Moon and Pluto are found under the kind Planet too, told apart by id alone.
        foreach (var (id, name) in (ReadOnlySpan<(int, string)>)[(0, "Sun"), (3, "Earth"), (31, "Moon"), (91, "Pluto")])
            Assert.Equal(name, icons.Icon(objects.SkyObject(SkyObjectType.Planet, id))?.Name);
        Assert.Null(icons.Icon(null));
        // The name would lead out of its own folder to another picture, and has to give no icon.
        Assert.Null(icons.Icon(new Santa { Name = "../Stars/Star" }));
    }

    /// <summary>
    /// Half a degree below zero rounds away from zero, to −1 and not to a zero with a sign; the
    /// sign is the true minus, not a hyphen. 100 × 9 / 5 + 32 = 212.
    /// </summary>
    [Theory]
    [InlineData(-0.5, false, "−1°C")]
    [InlineData(100, true, "212°F")]
    public void Half_a_degree_of_frost_is_frost(double celsius, bool isFahrenheit, string text) =>
        Assert.Equal(text, UnitFormatter.FormatTemperature(celsius, isFahrenheit));

    /// <summary>
    /// A kind may come as a name or as its number. An unknown kind gives None and -1, but a bad id
    /// keeps the kind and gives 0.
    /// </summary>
    [Theory]
    [InlineData("12", "Planet", true, SkyObjectType.Planet, 12)]
    [InlineData("12", "2", true, SkyObjectType.Planet, 12)]
    [InlineData("12", "13", false, SkyObjectType.None, -1)]
    [InlineData("12", "4711", false, SkyObjectType.None, -1)]
    [InlineData("12", "Starship", false, SkyObjectType.None, -1)]
    [InlineData("twelve", "Star", false, SkyObjectType.Star, 0)]
    public void Only_kinds_that_there_are_come_out_of_a_link(string id, string type, bool good, SkyObjectType kind, int number)
    {
        Assert.Equal(good, SkyObjectConverter.GetSkyObject((id, type), out var found));
        Assert.Equal((kind, number), found);
    }

    /// <summary>One round takes 157 seconds.</summary>
    [Fact]
    public void The_figure_of_December_comes_back_after_a_round()
    {
        var santa = new Santa();
        var (state, home) = (new InfoState(), QuaternionD.LookRotation(new Vector3D(0, 0, 1), Vector3D.Up));
        Vector3D? first = null;
        var farthest = 0.0;
        // The first position is taken after the first step, so 1570 steps of 0.1 seconds lie
        // between it and the last: 157 seconds, one round.
        for (var i = 0; i < 1571; i++)
        {
            _stage.Step(1, 0.1);
            santa.Update(default, home, null!, state);
            first ??= santa.Position;
            farthest = Math.Max(farthest, (santa.Position - first.Value).Length);
        }
        Assert.InRange(farthest, 390, 410);
        Assert.InRange((santa.Position - first!.Value).Length, 0, 2);
    }
}
