using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Changes that must not leave a frame with something old in it.</summary>
public sealed class ChangeAtOnceTests
{
    private const double Evening = 2460688.347222;

    /// <summary>
    /// The interface switches at the end of a frame's updates. Already its picture is red:
    /// green or blue light would spoil eyes that are used to the dark.
    /// </summary>
    [Fact]
    public void Night_colours_are_there_in_the_same_frame()
    {
        using var sky = Start();
        sky.Stage.Step(150);
        Assert.InRange(Coldest(sky.Stage), 0.2f, 1);
        new SceneObject("Switch").Add<NightSwitch>(it => it.Settings = sky.Settings);
        sky.Stage.Step();
        sky.Save("night");
        Assert.InRange(Coldest(sky.Stage), -1, 0);
    }

    /// <summary>Whoever takes a picture waits two frames, also just after the start.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("Ori")]
    public void Without_effects_the_third_frame_is_finished(string? chosen)
    {
        using var sky = Start();
        sky.Selected = chosen == null
            ? sky.Objects.SkyObject(SkyObjectType.Star, 27989)
            : sky.Objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(it => it.Name == chosen);
        sky.Settings.TemporarilyDisableEffects.Value = true;
        sky.Stage.Step(3);
        sky.Save("third");
        using var third = sky.Stage.Picture();
        sky.Stage.Step(120);
        sky.Save("later");
        using var later = sky.Stage.Picture();
        Assert.InRange(MostDifferent(third, later), 0, 0.05f);
    }

    private static RunningSky Start()
    {
        var sky = new RunningSky(Evening, draw: true);
        sky.Settings.ConstellationVisible.Value = ConstellationVisibility.All;
        sky.Settings.ConstellationBoundaryVisible.Value = true;
        sky.Selected = sky.Objects.SkyObject(SkyObjectType.Star, 27989);
        sky.Look(150, 30);
        return sky;
    }

    /// <summary>By how much green or blue exceeds red, at most.</summary>
    private static float Coldest(Stage stage)
    {
        using var picture = stage.Picture();
        var pixels = picture.Pixels();
        var best = -255;
        for (var i = 0; i < pixels.Length; i += 4)
            best = Math.Max(best, Math.Max(pixels[i + 1], pixels[i + 2]) - pixels[i]);
        return best / 255f;
    }

    /// <summary>Over squares of 8 pixels, so that the odd pixel of a name doesn't count.</summary>
    private static float MostDifferent(Texture a, Texture b)
    {
        const int Side = 8;
        var most = 0f;
        for (var y = 0; y < a.Height; y += Side)
            for (var x = 0; x < a.Width; x += Side)
            {
                var difference = 0f;
                for (var i = 0; i < Side * Side; i++)
                {
                    var at = new Vector2((x + (i % Side) + 0.5f) / a.Width, (y + (i / Side) + 0.5f) / a.Height);
                    difference += Math.Abs(a.Sample(at).G - b.Sample(at).G);
                }
                most = Math.Max(most, difference / (Side * Side));
            }
        return most;
    }

    [Order(900)]
    private sealed class NightSwitch : Component
    {
        public AppSettings Settings { get; set; } = null!;

        protected override void OnUpdate() => Settings.NightMode.Value = true;
    }
}
