using Ostrel.NoctovaPro;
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

    /// <summary>Orion's figure is there too, but its middle is far from the shoulder.</summary>
    [Fact]
    public void A_star_is_found_beside_it_and_one_that_came_late_behind_a_fainter_one()
    {
        _sky.Time.Jd = 2460688.347222;
        _sky.Stage.Step(2);
        _sky.Look(150, 30);
        _sky.Stage.Step(90);
        Tap(_sky.Objects.SkyObject(SkyObjectType.Star, 27989)!, 10);
        Assert.Equal("star 27989", Chosen());

        // A nova in the empty south of the picture; the mesh has a star before it that is too small to be tapped.
        var place = MathEx.ScreenCenteredToWorldPoint(new(250, -200, 1), _sky.Viewer.Rotation, _sky.Viewer.Tan).normalized;
        var (ra, dec) = (SkyUtils.WorldToRaDec(place).X, SkyUtils.WorldToRaDec(place).Y);
        var (faint, nova) = (new Star { id = 900001, ra = ra, dec = dec, magnitude = 5.8f }, new Star { id = 900002, ra = ra, dec = dec, magnitude = 2 });
        _sky.Objects.Merge(faint);
        _sky.Objects.Merge(nova);
        foreach (var star in (Star[])[faint, nova]) SceneObject.FindAny<NxProStarsScript>()!.AddStar(star);
        _sky.Stage.Step(2);
        Tap(nova, 3);
        Assert.Equal("star 900002", Chosen());

        string Chosen() => $"{_selection.SelectedObject?.type} {_selection.SelectedObject?.id}".ToLowerInvariant();
    }

    [Fact]
    public void Arcs_show_only_in_a_wide_view_that_follows_nothing()
    {
        var trails = SceneObject.FindAny<NxProStarsScript>()!.trails!;
        _sky.Time.JdSpeed = 0.25;
        _sky.Stage.Step(5);
        Assert.True(trails.SceneObject.Active);
        _sky.Viewer.UniversalFieldOfView = 29;
        Assert.False(AfterFading());

        _sky.Viewer.UniversalFieldOfView = 60;
        Assert.True(AfterFading());
        _selection.SelectedObject = _sky.Planet(5);
        Assert.False(AfterFading());

        bool AfterFading()
        {
            _sky.Stage.Step(200);
            return trails.SceneObject.Active;
        }
    }

    private void Tap(SkyObject obj, float beside)
    {
        var place = _sky.OnScreen(obj);
        _selection.OnClick((float)place.x + 640 + beside, (float)place.y + 400);
    }
}
