/*
 * Drives the viewer of a running sky through zoom, flights, time and selection, and checks the
 * field of view and the pixels that result. Changes are made on the viewer or the clock, then the
 * stage is stepped so that they take effect before anything is measured. xUnit makes a new
 * instance for each test, so each starts with a fresh sky at the same moment and disposes of it
 * afterwards.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class SkyViewerTests : IDisposable
{
    // 21 January 2025, 19:00 UTC: Jupiter stands high in the south-east, Venus in the south-west.
    private readonly RunningSky _sky = new(2460697.291666667);

    private SkyViewer Viewer => _sky.Viewer;

    public void Dispose() => _sky.Dispose();

    [Fact]
    public void A_wide_and_a_tall_window_show_the_same_field_across_their_longer_side()
    {
        Assert.Equal(60, Viewer.UniversalFieldOfView, 3);
        // The longer side gets the 60 degrees. In a window of 1280 by 800 the height gets 2 ·
        // atan(tan 30° · 800 / 1280), which is 39.7; in the tall window both values are 60.
        Assert.Equal(39.7, Viewer.FieldOfView, 1);
        _sky.Stage.Resize(500, 900);
        _sky.Stage.Step(2);
        Assert.Equal((60, 60), (Math.Round(Viewer.UniversalFieldOfView, 3), Math.Round(Viewer.FieldOfView, 3)));
        Assert.Equal(90, SkyViewer.FovByScale(0), 4);
        Assert.Equal(4.2688683e-7, SkyViewer.FovByScale(1), 12);
    }

    [Fact]
    public void A_flight_brings_the_object_to_the_middle_in_a_second()
    {
        var jupiter = _sky.Planet(5);
        var done = 0;
        Viewer.SetObserverCamera(jupiter, 0, () => done++);
        _sky.Stage.Step(62);
        var place = _sky.OnScreen(jupiter);
        Assert.InRange(Math.Sqrt((place.X * place.X) + (place.Y * place.Y)), 0, 1);
        // The callback must have run exactly once. Scale 0 stands for a field of 90 degrees, as
        // FovByScale(0) gives.
        Assert.Equal((1, 90f), (done, Viewer.UniversalFieldOfView));
        // The horizon is level.
        Assert.Equal(0, Vector3D.Dot(Viewer.Rotation * Vector3D.Right, _sky.Core.Navigator.Up(_sky.Time.Jd)), 6);
    }

    [Fact]
    public void The_chosen_object_keeps_its_pixel_while_hours_pass()
    {
        var jupiter = _sky.Selected = _sky.Planet(5);
        // The offset puts Jupiter away from the middle, so a camera that merely centred the chosen
        // object would fail here.
        Viewer.LookAt(jupiter.GetDirection(Viewer, _sky.Time.Jd, _sky.Core.Navigator) + new Vector3D(0.1, 0.1, 0));
        _sky.Stage.Step(2);
        var before = _sky.OnScreen(jupiter);
        _sky.Core.TimeProvider.Jd = _sky.Time.Jd;
        for (var frame = 0; frame < 120; frame++)
        {
            // Three hours in 120 frames are 90 seconds a frame. The sky turns by about 45 degrees
            // meanwhile, yet the pixel may drift by half a pixel at most.
            _sky.Core.TimeProvider.Jd += 3.0 / 24 / 120;
            _sky.Stage.Step();
        }
        Assert.InRange(Vector3D.Distance(before, _sky.OnScreen(jupiter)), 0, 0.5);
    }

    [Fact]
    public void No_way_leads_beyond_the_dates_that_can_be_shown()
    {
        var last = _sky.Core.TimeProvider.MaxJd = _sky.Time.Jd + 10;
        // The request lies five days beyond the limit, and both clocks must stop at the limit
        // itself.
        Viewer.SetTimeAndKeepDirection(last + 5);
        Assert.Equal((last, last), (_sky.Time.Jd, _sky.Core.TimeProvider.Jd));
    }

    [Fact]
    public void A_chosen_comet_too_faint_for_the_sky_stays_when_its_kind_is_renewed()
    {
        // The comet must be fainter than the limit, so that only its being chosen can make it
        // visible.
        _sky.Selected = _sky.Objects.SkyObjects(SkyObjectType.Comet).First(comet => Viewer.Magnitude(comet) > _sky.Settings.LimitMagnitude.Value);
        _sky.Objects.TakeIn(null);
        var renewed = _sky.Objects.SkyObject(SkyObjectType.Comet, _sky.Selected.Id);
        // The selection here still holds the earlier instance, so the renewed comet has to count
        // as chosen although it is another object.
        Assert.NotSame(_sky.Selected, renewed);
        Assert.True(Viewer.IsVisible(renewed, _sky.Time.Jd));
    }

    [Fact]
    public void One_notch_halves_the_view_and_an_empty_sky_ends_at_four_degrees()
    {
        var fields = new List<double>();
        for (var notch = 0; notch < 5; notch++)
        {
            Viewer.TouchWheel(1);
            _sky.Stage.Step(notch == 4 ? 90 : 30);
            fields.Add(Math.Round(Viewer.UniversalFieldOfView, 1));
        }
        // A notch halves the tangent of half the field, not the angle: tan 30° / 2 is 0.289, which
        // gives 32.2 degrees. The fifth notch would lead to about 2 degrees but is held at 4.0.
        Assert.Equal([32.2, 16.4, 8.3, 4.1, 4.0], fields);
    }

    /// <summary>The fields of binoculars and of all four moons are among them.</summary>
    [Fact]
    public void With_Jupiter_chosen_the_zoom_goes_on_in_even_steps_until_its_disc_fills_the_window()
    {
        var jupiter = _sky.Selected = _sky.Planet(5);
        Viewer.SetObserverCamera(jupiter, 0);
        _sky.Stage.Step(62);
        var before = Viewer.UniversalTan;
        for (var notch = 0; notch < 20; notch++)
        {
            Viewer.TouchWheel(1);
            _sky.Stage.Step(30);
            // Even halving is demanded of the first eight notches only; after the last one the
            // disc must be larger than the 800 pixels of the window's height.
            if (notch < 8)
                Assert.InRange(before / Viewer.UniversalTan, 1.9, 2.1);
            before = Viewer.UniversalTan;
        }
        Assert.True(Viewer.PixelSize(jupiter, _sky.Time.Jd) > 800);
    }

    /// <summary>Any level view, any pixel, and the direction under it lead back to the view.</summary>
    [Fact]
    public void A_direction_and_its_pixel_give_the_view_back()
    {
        // The fixed seed gives the same views in each run, so a failure can be repeated.
        var random = new Random(7);
        var (up, look) = (_sky.Core.Navigator.Up(_sky.Time.Jd), _sky.Core.Navigator.LookRotation(_sky.Time.Jd));
        for (var i = 0; i < 2000; i++)
        {
            Viewer.UniversalFieldOfView = 2 + (58 * random.NextSingle());
            // The altitude runs from -85 to 85 degrees, which keeps the view off the zenith and
            // the nadir, where no level direction is defined.
            var (azimuth, altitude) = (random.NextDouble() * 2 * Math.PI, (random.NextDouble() - 0.5) * 170 * Math.PI / 180);
            var forward = look * new Vector3D(Math.Cos(altitude) * Math.Sin(azimuth), Math.Sin(altitude), Math.Cos(altitude) * Math.Cos(azimuth));
            var view = QuaternionD.LookRotation(forward, up);
            Viewer.Rotation = view;
            var pixel = new Vector3D((random.NextDouble() - 0.5) * 1280, (random.NextDouble() - 0.5) * 800, 1);
            var direction = MathEx.ScreenCenteredToWorldPoint(pixel, view, Viewer.Tan);
            // The length of the cross product is the sine of the angle to the vertical. Below
            // 0.02, about 1.1 degrees, the azimuth of the direction is too ill-defined to give the
            // view back.
            if (Vector3D.Cross(direction.Normalized, up).Length < 0.02)
                continue;
            var found = ScreenPosKeeper.RotationByDirAndScreen(Viewer, _sky.Time.Jd, direction, pixel, up)!.Value;
            Assert.InRange(Vector3D.Distance(MathEx.WorldToScreenCenteredPoint(direction, found, Viewer.Tan), pixel), 0, 0.01);
            Assert.Equal(0, Vector3D.Dot(found * Vector3D.Right, up), 6);
            Assert.InRange(QuaternionD.Angle(found, view), 0, 1e-4);
        }
    }
}
