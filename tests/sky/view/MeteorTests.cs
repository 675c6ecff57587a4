using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class MeteorTests(SharedSky shared) : IClassFixture<SharedSky>, IDisposable
{
    // 12 August 2025, 23:00 UTC.
    private const double PerseidNight = 2460900.4583333335;
    private const double FrameSeconds = 0.1;

    public void Dispose() => shared.End();

    [Fact]
    public void Perseids_fall_out_of_their_radiant_all_night()
    {
        var sky = shared.Begin(PerseidNight);
        RandomSource.Seed(1);
        var perseids = sky.Objects.SkyObjects<Meteor>(SkyObjectType.MeteorShower).Single(shower => shower.Name == "Perseids");
        var radiant = SkyUtils.RaDecToWorld(perseids.Ra, perseids.Dec).Normalized;
        var (starts, last) = (new List<double>(), default(System.Numerics.Vector3));
        for (var time = 0.0; time < 200; time += FrameSeconds)
        {
            Engine.Step(FrameSeconds);
            if (Track("Perseids") is not { } track || track.StartPosition == last)
                continue;
            last = track.StartPosition;
            starts.Add(time);

            // Backwards along the same circle it comes to the radiant.
            var start = ((Vector3D)track.StartPosition).Normalized;
            Assert.InRange(Vector3D.Dot(track.Axis, radiant), -1e-4, 1e-4);
            Assert.True(Vector3D.Dot(Vector3D.Cross(radiant, start), track.Axis) > 0);
        }
        Assert.InRange(starts.Count, 14, 33);
        Assert.All(starts.Zip(starts.Skip(1), (a, b) => b - a), pause => Assert.InRange(pause, 6, 14.5));
    }

    [Fact]
    public void Showers_rest_after_a_jump_in_time_and_by_day()
    {
        var sky = shared.Begin(PerseidNight);
        Run(1);
        var before = Track("Perseids")?.StartPosition;
        Assert.NotNull(before);

        // The next meteor of a shower that is released comes from a new light.
        sky.Core.TimeProvider.Jd = PerseidNight + (1 / 24.0);
        Run(4.5);
        Assert.True(Track("Perseids") is not { } track || track.StartPosition == before);
        Run(12);
        Assert.NotEqual(before, Track("Perseids")?.StartPosition);

        // Half a day later the Sun is up: only the chosen shower falls.
        sky.Core.TimeProvider.Jd = PerseidNight + 0.5;
        Run(40);
        var noon = Track("Perseids")?.StartPosition;
        Run(20);
        Assert.Equal(noon, Track("Perseids")?.StartPosition);
        sky.Selected = sky.Objects.SkyObjects<Meteor>(SkyObjectType.MeteorShower).Single(shower => shower.Name == "Perseids");
        Run(20);
        Assert.NotEqual(noon, Track("Perseids")?.StartPosition);
    }

    /// <summary>The server may send a shower anew while its meteors fall.</summary>
    [Fact]
    public void A_corrected_shower_takes_the_place_of_the_old_one()
    {
        var sky = shared.Begin(PerseidNight);
        Run(5);
        var before = sky.Objects.SkyObjects<Meteor>(SkyObjectType.MeteorShower).Single(shower => shower.Name == "Perseids");
        var record = new SkyObjectsDataProvider().Get<Ostrel.Sky.Data.MeteorShower>((before.Type, before.Id));
        sky.Objects.TakeIn(new Dictionary<(SkyObjectType, int), Ostrel.Sky.Data.SkyObject?> { [(before.Type, before.Id)] = record });
        var after = sky.Objects.SkyObjects<Meteor>(SkyObjectType.MeteorShower).Single(shower => shower.Name == "Perseids");
        Assert.NotSame(before, after);
        Run(20);
        Assert.True(after.Visible);
        Assert.Single(SceneObject.FindAny<MeteorsScript>()!.SceneObject.Children, static light => light.Name == "Perseids");
    }

    /// <summary>A record may lack it.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-5)]
    public void A_shower_without_a_rate_ends_with_its_next_meteor(int rate)
    {
        var sky = shared.Begin(PerseidNight);
        sky.Objects.SkyObjects<Meteor>(SkyObjectType.MeteorShower).Single(shower => shower.Name == "Perseids").Zhr = rate;
        Run(20);
        var last = Track("Perseids")?.StartPosition;
        Assert.NotNull(last);
        Run(60);
        Assert.Equal(last, Track("Perseids")?.StartPosition);
    }

    [Fact]
    public void A_meteor_is_seen()
    {
        var sky = shared.Begin(PerseidNight, draw: true);
        RandomSource.Seed(3);
        sky.Settings.ConstellationImageVisible.Value = false;
        for (var i = 0; i < 900; i++)
        {
            Engine.Step(FrameSeconds);
            if (Track("Perseids") is not { Alpha: 1 } track || track.Time > 0.6 * track.TotalTime)
                continue;
            sky.Viewer.LookAt(((Vector3D)track.HeadPosition).Normalized);
            Engine.Step(1 / 60.0);
            break;
        }
        sky.Save("meteor");
        using var picture = sky.Stage.Picture();
        var brightest = 0;
        for (var y = 380; y < 420; y++)
            for (var x = 620; x < 660; x++)
                brightest = Math.Max(brightest, picture.Pixels()[4 * ((y * picture.Width) + x)]);
        Assert.True(brightest > 120, $"{brightest}");
    }

    /// <summary>The other way to draw one: a head that shines, and a line where it has been.</summary>
    [Fact]
    public void A_fireball_has_a_head_and_a_tail()
    {
        var sky = shared.Begin(PerseidNight, draw: true);
        sky.Settings.ConstellationImageVisible.Value = sky.Settings.MeteorShowerAnimation.Value = false;
        sky.Look(90, 50);
        sky.Viewer.UniversalFieldOfView = 60;
        sky.Stage.Step(5);
        using var before = sky.Stage.Picture();
        var (axis, forward) = ((System.Numerics.Vector3)(sky.Viewer.Rotation * new Vector3D(1, 0, 0)), (System.Numerics.Vector3)sky.Viewer.Forward);
        var light = Resources.Load<Template>("Templates/Meteors/BigLight")!.Create(SceneObject.FindAny<MeteorsScript>()!.SceneObject)
            .Get<BigMeteorLightScript>()!;
        (light.Light, light.LineWidth, light.Color) = (new MeteorTrack { Alpha = 1 }, 2, new(1, 1, 1));
        for (var i = 20; i >= 0; i--)
        {
            // From the right to the middle.
            light.Light.HeadPosition = System.Numerics.Vector3.Normalize(forward + (axis * i * 0.01f)) * 1024;
            sky.Stage.Step();
        }
        sky.Save("fireball");
        using var picture = sky.Stage.Picture();
        Assert.True(Gain(640, 400) > 100);
        Assert.True(Gain(680, 400) > 30);
        Assert.True(Gain(600, 400) < 10);

        int Gain(int x, int y) => Enumerable.Range(-3, 7)
            .Max(row => picture.Pixels()[4 * (((y + row) * picture.Width) + x)] - before.Pixels()[4 * (((y + row) * picture.Width) + x)]);
    }

    private static MeteorTrack? Track(string shower) => SceneObject.FindAny<MeteorsScript>()!.SceneObject.Find(shower)?.Get<BaseMeteorLightScript>()?.Light;

    private static void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += FrameSeconds)
            Engine.Step(FrameSeconds);
    }
}
