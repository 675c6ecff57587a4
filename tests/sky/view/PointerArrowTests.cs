/*
 * Turns the view away from Jupiter in a running sky and checks the life of the pointer arrow:
 * hidden while the chosen planet is in view, shown when it isn't, and gone after a click has
 * turned the view back.
 */
using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class PointerArrowTests
{
    [Fact]
    public void An_arrow_leads_back_to_what_has_left_the_screen()
    {
        using var sky = new RunningSky(2460688.347222222, draw: true);
        Scenes.Load("Interface");
        sky.Stage.Step(3);
        var arrow = SceneObject.FindAny<PointerArrow>()!;
        var jupiter = sky.Planet(5);
        var selection = SceneObject.FindAny<SelectionScript>()!;
        selection.SelectedObject = jupiter;
        sky.Viewer.LookAt(jupiter.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
        sky.Stage.Step(5);
        Assert.False(arrow.IsVisible);

        // Straight opposite, no way back is the shortest, so 0.4 upwards tips the view off that
        // point.
        sky.Viewer.LookAt(-jupiter.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator) + new Vector3D(0, 0.4, 0));
        sky.Stage.Step(31);
        Assert.True(arrow.IsVisible);
        Assert.Equal(1, arrow.Alpha, 2);
        sky.Save("arrow");

        // Nobody knows where the space station was in that year.
        selection.SelectedObject = sky.Objects.SkyObject(SkyObjectType.Satellite, 25544);
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            sky.Viewer.LookAt(side * sky.Viewer.Forward);
            sky.Stage.Step(3);
            Assert.False(arrow.IsVisible);
        }
        // The loop ended facing Jupiter's side, so this turns away from it again.
        sky.Viewer.LookAt(-sky.Viewer.Forward);
        selection.SelectedObject = jupiter;
        sky.Stage.Step(3);

        arrow.OnClick(Vector2.Zero);
        sky.Stage.Step(90);
        Assert.False(arrow.IsVisible);
        Assert.InRange(sky.OnScreen(jupiter).X, -2, 2);
    }
}
