/*
 * Covers the look of the Sun and of stars seen as globes: how much of the Sun the Moon leaves
 * free, which level of detail and shader a size gets, how the grain moves, and where a disc or an
 * arc of gas stands. The pure rules are checked by value. The tests of a star and of its arcs load
 * real templates on a stage, and there the order of activating, loading, hiding and unloading
 * matters.
 */
using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public class StarSphereTests
{
    /// <summary>
    /// The free share is 1 less the covered part of the Sun's area. A disc of half the radius that
    /// lies wholly inside takes 0.5² = 0.25 and leaves 0.75, also when it touches the edge from
    /// inside at 0.5. Touching from outside, at 1.5 or at 2 for equal discs, leaves everything, and
    /// a Moon of 1.1 at 0.1 just covers all. For the equal discs below it is 1 - 0.391002.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 2.1, 1)]
    [InlineData(1, 1, 2, 1)]
    [InlineData(1, 1, 0, 0)]
    [InlineData(1, 1.1, 0.1, 0)]
    [InlineData(1, 0.5, 0.3, 0.75)]

    // Two equal discs, one radius apart, share 2/3 - √3/2π of their area.
    [InlineData(1, 1, 1, 0.608998)]
    [InlineData(1, 0.5, 0.5, 0.75)]
    [InlineData(1, 0.5, 1.5, 1)]
    public void The_Moon_leaves_a_part_of_the_Sun(double sun, double moon, double apart, float share) =>
        Assert.Equal(share, SunSurface.FreeShare(sun, moon, apart), 1e-5f);

    /// <summary>
    /// NaN fails every comparison with a number, so it needs a defined outcome, and that is the
    /// lowest level.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0)]
    [InlineData(64, 1)]
    [InlineData(100, 2)]
    [InlineData(256, 3)]
    [InlineData(1000, 4)]
    [InlineData(float.NaN, 0)]
    public void A_larger_star_has_more_detail(float pixels, int level) => Assert.Equal(level, StarSurface.Level(pixels));

    [Fact]
    public void A_level_without_a_shader_takes_the_one_below()
    {
        // An empty name means no shader, and the search goes down until it finds one: levels 2 and
        // 3 end at B. Level 4 lies behind the end of the four names and must still come down to A.
        Assert.Equal(["A", "B", "B", "B"], Enumerable.Range(0, 4).Select(level => StarSurface.ShaderFor(["A", "B", "", ""], level)));
        Assert.Equal("A", StarSurface.ShaderFor(["A", "", "", ""], 4));
    }

    /// <summary>It hides when it starts, loads while its owner keeps it active, and gives everything back once hidden.</summary>
    [Fact]
    public void A_star_shows_itself_while_somebody_wants_it()
    {
        using var stage = new Stage(200, 200);
        var star = Resources.Load<Template>("Templates/Stars/Star")!.Create().Get<StarSurface>()!;
        stage.Step();
        Assert.False(star.SceneObject.Active);
        star.SceneObject.Active = true;
        // Loading takes some frames, so the test steps until the star is ready and does not expect
        // it at once.
        star.LoadResources();
        Assert.True(stage.StepUntil(() => star.IsReady));
        Assert.Equal((0, 0.001f), (star.CurrentLOD, star.SceneObject.LocalScale.X));
        // The same call has two outcomes: while the object is active it changes nothing, and once
        // it is hidden it drops the mesh. Hiding therefore has to come before unloading.
        star.UnloadResources();
        Assert.True(star.IsReady);
        star.SceneObject.Active = false;
        star.UnloadResources();
        Assert.Equal((false, null), (star.IsReady, star.MeshRenderer!.Mesh));
    }

    /// <summary>
    /// The argument is a tenth of the seconds. The two phases stay half a turn apart, 0.25 and 0.75
    /// after 2.5 seconds, and after 5 seconds the whole vector is back at its start.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0.5f, 1)]
    [InlineData(2.5f, 0.25f, 0.75f, 0.5f)]
    [InlineData(5, 0, 0.5f, 1)]
    public void Two_pictures_of_the_grain_take_turns(float seconds, float first, float second, float share) =>
        Assert.Equal(new Vector4(first, second, share, 0), NewStarSurface.AnimationPhase(seconds / 10));

    [Fact]
    public void A_disc_covers_the_outline_of_a_ball_but_not_from_inside()
    {
        using var stage = new Stage(draw: false);
        var (disc, errors) = (new SceneObject("crown"), new List<string>());
        Log.Written += Note;
        // From a distance of 2, the outline of a ball of radius 1 is the circle where the lines of
        // sight touch it, with a radius of √(1 - (1/2)²) = 0.866.
        SunSurface.PlaceObjectBeforeCamera(1, 0, new(0, 0, -2), 2, Vector3.Zero, disc);
        Assert.Equal(0.866f, disc.LocalScale.X, 0.001f);
        Assert.True(Vector3.Distance(new(0, 0, -0.5f), disc.Position) < 1e-5f);
        // The disc's Y axis lies along the line of sight; Abs accepts either direction.
        Assert.Equal(1, Math.Abs(disc.DirectionToWorld(Vector3.UnitY).Z), 0.001f);

        // At 0.5 the camera is inside the ball and there is no outline, as 1 - (1/0.5)² is
        // negative. The call must log one line and leave the disc's scale as it was.
        SunSurface.PlaceObjectBeforeCamera(1, 0, new(0, 0, -0.5f), 0.5f, Vector3.Zero, disc);
        Log.Written -= Note;
        Assert.Equal(0.866f, disc.LocalScale.X, 0.001f);
        Assert.Equal(["PlaceObjectBeforeCamera error (crown)"], errors);

        void Note(LogLevel level, string line, string stack) => errors.Add(line);
    }

    [Fact]
    public void Arcs_of_gas_stand_round_a_star()
    {
        using var stage = new Stage(200, 200);
        var manager = Resources.Load<Template>("Templates/Sun/Prominences")!.Create().Get<ProManager>()!;
        manager.ItemsScale = 0.1f;
        Assert.Equal(2, manager.Emitters.Count);
        Assert.Equal(Enumerable.Range(0, 60).Select(i => $"Flare{i}"), manager.Items.Select(item => item.SceneObject.Name));
        foreach (var item in manager.Items)
        {
            // Their feet are below its ground, all round.
            var mesh = item.SceneObject.Get<MeshRenderer>()!.Mesh!;
            // The first vertex is a foot of the arc. Its distance from the origin, where the star
            // has a radius of 1, may be a little below the ground but hardly above it.
            Assert.InRange(item.SceneObject.ToWorld(mesh.Positions[0]).Length(), 0.93f, 1.01f);
            Assert.Equal(item.Duration, mesh.Uv1[3].Y);
            Assert.NotEqual(mesh.Uv1[0].X, mesh.Uv1[1].X);
        }

        // The star's surface gives the grain back when it leaves the view; without it the arcs are bricks.
        EngineResourcesLoader.Unload(EngineResourcesLoader.Load<Texture>("Textures/Sun/Grain"));
        Assert.False(manager.Material.Texture("_MainTex")!.Pixels().IsEmpty);
    }

    /// <summary>
    /// One half at 0.275 shows that the arcs come in gradually and do not switch on at one size.
    /// </summary>
    [Theory]
    [InlineData(0.1f, 0)]
    [InlineData(0.275f, 0.5f)]
    [InlineData(0.6f, 1)]
    public void They_need_a_large_star(float radius, float strength) => Assert.Equal(strength, ProminencesSurface.Strength(radius), 1e-5f);
}
