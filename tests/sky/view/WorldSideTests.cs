using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The letters of the directions on the horizon.</summary>
public sealed class WorldSideTests(SharedSky shared) : NamedSkyTest(shared)
{
    [Fact]
    public void The_directions_stand_on_the_horizon_and_make_room_for_names()
    {
        Sky.Look(180, 5);
        Sky.Stage.Step(150);
        Sky.Save("south");
        var south = SceneObject.FindAny("/WorldSides/S")!.Get<UsualText>()!;
        Assert.Equal(1, south.Material!.Float("_Alpha"));

        // 97 pixels below the middle is the horizon.
        var near = Sky.Objects.SkyObjects<Star>(SkyObjectType.Star).MinBy(star => Vector3D.Distance(Sky.OnScreen(star), new(0, -97, 1)))!;
        Sky.Selected = near;
        Sky.Stage.Step(100);
        Sky.Save("south-hidden");
        Assert.Equal(0, south.Material.Float("_Alpha"));
        Sky.Settings.CardinalPoints.Value = false;
        Assert.False(south.IsRunning);
    }

    /// <summary>On a large screen everything is twice as large, also what stands in the sky.</summary>
    [Fact]
    public void The_directions_grow_with_the_interface()
    {
        var south = SceneObject.FindAny("/WorldSides/S")!.Get<UsualText>()!;
        var before = south.PixelSize.Y;
        Sky.Stage.Resize(2560, 1600);
        Sky.Stage.Step(30);
        Assert.Equal(2, Utils.PixelScale(1));
        Assert.Equal(2, south.PixelSize.Y / before, 0.1);
    }

    /// <summary>At Christmas Corona Australis passes under the southern horizon at noon.</summary>
    [Fact]
    public void What_has_set_makes_room_for_the_directions()
    {
        Sky.Core.TimeProvider.Jd = 2461399.03;
        Sky.Look(190, 10);
        Sky.Stage.Step(150);
        Sky.Save("south-noon");
        Assert.Contains(Names(), name => name.BaseAlpha == 1 && name.CaptionedObject.GetAltitude(Sky.Time.Jd, Sky.Core.Navigator) < -2);
        Assert.Equal(1, SceneObject.FindAny("/WorldSides/S")!.Get<UsualText>()!.Material!.Float("_Alpha"));
    }
}
