/*
 * Runs the view of the solar system without a window and checks its captions, its shared render
 * target and what it keeps between uses. xUnit makes a new instance for each test, so each has its
 * own sky, manager and listener, and Dispose ends the sky. A test adds a viewer, lets the stage
 * step, looks at the scene or the texture, and removes the viewer again. Changes to clock, hand or
 * window are followed by steps before their effect on the scene is judged.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The small solar system on 10 February 2027, when Encke's comet is nearest to the Sun.</summary>
public sealed class SpaceViewTests : IDisposable
{
    /// <summary>
    /// A Julian date, whose days begin at noon: the .5 makes it midnight, Universal Time.
    /// </summary>
    private const double EnckesPerihelion = 2461446.5;

    /// <summary>
    /// Initialisers run from top to bottom, so the sky exists before the manager's scene object is
    /// made. The constructor then gives the manager the clock of that sky.
    /// </summary>
    private readonly RunningSky _sky = new(EnckesPerihelion, draw: true);
    private readonly SpaceCaptureManager _manager = new SceneObject("Space").Add<SpaceCaptureManager>();
    private readonly Listener _view = new();

    public SpaceViewTests() => _manager.TimeData = _sky.Time;

    public void Dispose() => _sky.Dispose();

    [Fact]
    public void Names_never_overlap_while_a_drag_turns_the_view_and_the_wheel_zooms()
    {
        var encke = _sky.Objects.SkyObjects<SolarObject>(SkyObjectType.Comet).Single(it => it.Name == "2P/Encke");
        _view.TextureChanged(_manager.AddViewer(_view, encke));
        _sky.Stage.Step(90);
        Save("space-encke");

        // It rests while nothing moves, and wakes with the clock.
        var camera = SceneObject.FindAny<SpaceContainer>()!.ObserverCamera;
        _sky.Stage.Step(120);
        Assert.False(camera.Enabled);
        _sky.Core.TimeProvider.Jd = EnckesPerihelion + 1;
        _sky.Stage.Step(2);
        Assert.True(camera.Enabled);
        _sky.Core.TimeProvider.Jd = EnckesPerihelion;
        _sky.Stage.Step(2);

        // Published: 0.339 au on this day, and 0.72 for Venus.
        var place = encke.GetPosition(EnckesPerihelion, Vector3D.Zero).Length / AstroConstants.AU;
        Assert.Equal(0.34, place, 0.005);

        // Taken before wheel and drag, as the marks that the last checks compare with.
        var (before, tan) = (_manager.UserRotation, _manager.UserTan);
        _manager.TouchWheel(1);
        _manager.TouchBegin(new(640, 400));
        // Gathered once, so the loop judges only captions that exist by now; which of them are
        // visible is asked anew in each frame.
        var names = new List<SpaceCaption>();
        SceneObject.FindAll(names);
        for (var i = 0; i < 40; i++)
        {
            _manager.TouchMove(new(640 - (i * 3), 400 - (i * 6)), new(-3, -6));
            _sky.Stage.Step();
            var shown = names.Where(name => name.IsVisible).ToArray();
            // Also keeps the next check from passing on an empty list.
            Assert.Contains(shown, name => name.Text == "2P/Encke");
            Assert.All(shown, one => Assert.All(shown, other => Assert.True(one == other || !one.Intersects(other), $"{one.Text} lies on {other.Text}")));
        }
        _manager.TouchEnd();
        _sky.Stage.Step(60);
        Save("space-turned");
        // One notch of the wheel halves the tangent. The 60 steps before let the zoom come to its
        // end.
        Assert.Equal(tan / 2, _manager.UserTan, 0.01);
        Assert.True(QuaternionD.Angle(before, _manager.UserRotation) > 0.2);
        _manager.RemoveViewer(_view);
    }

    [Fact]
    public void All_views_share_one_picture_as_large_as_the_window_until_the_last_has_gone()
    {
        // The count of targets is taken before the first viewer comes, for the comparison at the
        // end.
        var (targets, other) = (RenderTarget.InUse, new Listener());
        _view.TextureChanged(_manager.AddViewer(_view, _sky.Planet(5)));
        other.TextureChanged(_manager.AddViewer(other, _sky.Planet(4)));
        _sky.Stage.Step(3);

        // So far that twice the larger orbit, here that of Mars, fills the first field of 45 degrees.
        var viewer = SceneObject.FindAny<SpaceViewer>()!;
        var distance = (viewer.Position - _sky.Planet(0).GetPosition(EnckesPerihelion, _sky.Core.Navigator)).Length;
        // Half of 45 degrees has the tangent 0.41421, and 2 / 0.41421 = 4.82843 orbits.
        Assert.Equal(4.82843, distance / _sky.Planet(4).OrbitSize(EnckesPerihelion), 1e-4);
        Assert.Equal(37.9, viewer.UniversalFieldOfView, 0.06);

        _sky.Stage.Resize(500, 900);
        _sky.Stage.Step(20);
        Assert.Same(_view.Texture, other.Texture);
        Assert.Equal((500, 900), (_view.Texture!.Width, _view.Texture.Height));
        Save("space-narrow");

        _manager.RemoveViewer(other);
        _sky.Stage.Step();
        Assert.NotNull(SceneObject.FindAny<SpaceContainer>());
        _manager.RemoveViewer(_view);
        _sky.Stage.Step();
        Assert.Null(SceneObject.FindAny<SpaceContainer>());
        // The listener's texture changes only through TextureChanged, so null here means that the
        // manager has told it of the end.
        Assert.Equal((null, targets), (_view.Texture, RenderTarget.InUse));
    }

    [Fact]
    public void A_rehearsal_leaves_no_picture_behind_and_the_view_as_it_was_turned()
    {
        var jupiter = _sky.Planet(5);
        _manager.AddViewer(_view, jupiter);
        _sky.Stage.Step(3);
        // Holds the halved value that was assigned. The view is then removed, so the later
        // comparison shows that the manager keeps it without a viewer and through the rehearsal.
        var tan = _manager.UserTan *= 0.5;
        _manager.RemoveViewer(_view);
        _sky.Stage.Step();

        var targets = RenderTarget.InUse;
        // One frame for each item. Concat starts on the manager's items only when those of the
        // camera effects are used up.
        foreach (var _ in SceneObject.FindAny<SkyCapture>()!.CameraEffects.Rehearse().Concat(_manager.Rehearse(_sky.Time, _sky.Planet(6))))
            _sky.Stage.Step();
        _sky.Stage.Step();
        Assert.Null(SceneObject.FindAny<SpaceContainer>());
        Assert.Equal(targets, RenderTarget.InUse);

        _manager.AddViewer(_view, jupiter);
        Assert.Equal(tan, _manager.UserTan);
        _manager.RemoveViewer(_view);
    }

    /// <summary>
    /// Writes only if PICTURES names a folder, which must exist. The view needs a texture at that
    /// moment, so call it before RemoveViewer.
    /// </summary>
    private void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), _view.Texture!.Read(PixelFormat.Rgba8).Encode(PictureFormat.Png));
    }

    private sealed class Listener : ISpaceCaptureListener
    {
        public RenderTarget? Texture { get; private set; }
        public void TextureChanged(RenderTarget? texture) => Texture = texture;
    }
}
