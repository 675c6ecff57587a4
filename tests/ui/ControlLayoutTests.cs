using System.Numerics;
using Xunit;
using static Ostrel.AnchorRule;

namespace Ostrel.Tests;

public class ControlLayoutTests
{
    [Fact]
    public void Anchors_and_borders_place_a_control_in_its_parent()
    {
        using var stage = new Stage(400, 300, draw: false);
        var root = new SceneObject("root").Add<Control>(c => c.Anchor = [BOTH_SIDE, BOTH_SIDE]);
        Control Child(AnchorRule rule, float min, float max, float scale = 2) => new SceneObject("child", root.SceneObject).Add<Control>(c =>
            (c.Anchor, c.DesignSize, c.BorderMin, c.BorderMax, c.forcedScale) = ([rule, rule], new(50, 20), new(min, min), new(max, max), scale));
        (Control Control, Vector2 Position, Vector2 Size)[] cases =
        [
            (Child(MIN_SIDE, 10, 0), new(-130, -110), new(100, 40)),
            (Child(MAX_SIDE, 0, 10), new(130, 110), new(100, 40)),
            (Child(CENTER, 10, 4), new(6, 6), new(100, 40)),
            (Child(BOTH_SIDE, 10, 30), new(-20, -20), new(320, 220)),
        ];
        root.Layout(null);
        Assert.Equal((new Vector2(400, 300), Vector2.Zero), (root.size, root.position));
        Assert.All(cases, c => Assert.Equal((c.Position, c.Size), (c.Control.position, c.Control.size)));
    }
}
