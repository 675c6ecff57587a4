using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class SelectionTests : IDisposable
{
    private readonly RunningSky _sky = new(2460697.291666667);
    private readonly ISelection _selection = SceneObject.FindAny<SelectionScript>()!;

    public SelectionTests() => SkyCoreBase.GetSelectedObject = () => _selection.SelectedObject;

    public void Dispose() => _sky.Dispose();

    [Fact]
    public void A_tap_chooses_what_lies_under_it_and_empty_sky_lets_go()
    {
        var told = new List<SkyObject?>();
        _selection.SelectionChanged += told.Add;
        var jupiter = _sky.Planet(5);
        var aldebaran = _sky.Objects.SkyObject(SkyObjectType.Star, 21421)!;
        _sky.Viewer.LookAt(jupiter.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
        _sky.Stage.Step(2);

        Tap(jupiter, 4);
        Assert.Same(jupiter, _selection.SelectedObject);
        Tap(aldebaran, 3);
        Assert.Equal((SkyObjectType.Star, 21421), (_selection.SelectedObject!.type, _selection.SelectedObject.id));
        _sky.Settings.LimitMagnitude.Value = 1;
        _selection.OnClick(640, 760);
        Assert.Null(_selection.SelectedObject);
        Assert.Equal(3, told.Count);
    }

    private void Tap(SkyObject obj, float beside)
    {
        var place = _sky.OnScreen(obj);
        _selection.OnClick((float)place.x + 640 + beside, (float)place.y + 400);
    }
}
