using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The letters of the directions on the horizon.</summary>
public sealed class WorldSideTests(SharedSky shared) : NamedSkyTest(shared)
{
    [Fact]
    public void The_directions_stand_on_the_horizon_and_make_room_for_names()
    {
        _sky.Look(180, 5);
        _sky.Stage.Step(150);
        _sky.Save("south");
        var south = SceneObject.FindAny("/WorldSides/S")!.Get<UsualText>()!;
        Assert.Equal(1, south.Material!.Float("_Alpha"));

        // 97 pixels below the middle is the horizon.
        var near = _sky.Objects.SkyObjects<Star>(SkyObjectType.Star).MinBy(star => Vector3D.Distance(_sky.OnScreen(star), new(0, -97, 1)))!;
        _sky.Selected = near;
        _sky.Stage.Step(100);
        _sky.Save("south-hidden");
        Assert.Equal(0, south.Material.Float("_Alpha"));
        _sky.Settings.CardinalPoints.Value = false;
        Assert.False(south.IsRunning);
    }

    /// <summary>On a large screen everything is twice as large, also what stands in the sky.</summary>
    [Fact]
    public void The_directions_grow_with_the_interface()
    {
        var south = SceneObject.FindAny("/WorldSides/S")!.Get<UsualText>()!;
        var before = south.PixelSize.Y;
        _sky.Stage.Resize(2560, 1600);
        _sky.Stage.Step(30);
        Assert.Equal(2, Utils.PixelScale(1));
        Assert.Equal(2, south.PixelSize.Y / before, 0.1);
    }

    /// <summary>At Christmas Corona Australis passes under the southern horizon at noon.</summary>
    [Fact]
    public void What_has_set_makes_room_for_the_directions()
    {
        _sky.Core.TimeProvider.Jd = 2461399.03;
        _sky.Look(190, 10);
        _sky.Stage.Step(150);
        _sky.Save("south-noon");
        Assert.Contains(Names(), name => name.BaseAlpha == 1 && name.CaptionedObject.GetAltitude(_sky.Time.Jd, _sky.Core.Navigator) < -2);
        Assert.Equal(1, SceneObject.FindAny("/WorldSides/S")!.Get<UsualText>()!.Material!.Float("_Alpha"));
    }
}
